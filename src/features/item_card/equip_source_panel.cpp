/*
 * Lists the ways to come by an item and takes the player there. SetSourceType decodes the numbers,
 * drops those without a row in kWays and gives the others to ItemSource rows. A touch on a row
 * runs Go, which looks the number up again, checks the row's flags and then walks to an NPC or
 * opens a window.
 */
#include "features/item_card/equip_source_panel.h"

#include "config/map_tables.h"
#include "features/guild/guild_info.h"
#include "features/item_card/goods_tips.h"
#include "features/shop/shop_window.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "ui/ui_manager.h"

SCRIPT(ItemSource, (m_label), (Go))
SCRIPT(EuqipSourceAttributePanel, (m_source), ())

namespace {
constexpr int32_t kAnywhere = 1, kGuild = 2;  // also on maps that nobody leaves; only for those with a guild

// Either npc or window leads somewhere, and npc goes first in Go. An empty page means that the
// window gets no command.
struct Way {
    int32_t source, text;
    const char* window;
    const char* page = "";
    int32_t npc = 0;
    int32_t flags = 0;
};
// The numbers have a gap at 37, so a row is found by its source and not by its place in the table.
constexpr Way kWays[] = {
    {1, 300800001, "UIMall"},
    {2, 300800002, "UIWorldBoss"},
    {3, 300800003, "", "", 100355},
    {4, 300200005, "UIGuild", "4", 0, kGuild},
    {5, 300800005, "", "", 500402},
    {6, 300800006, "UIMap", "1"},
    {7, 300800007, "UILobbyActivity"},
    {8, 300800008, "UILobbyActivity"},
    {9, 300800009, "", "", 100351},
    {10, 300800010, "UIGuild", "6", 0, kAnywhere | kGuild},
    {11, 300800011, "", "", 100350},
    {12, 1102601, "", "", 100359},
    {13, 300800013, "UITask"},
    {14, 300800014, "UITask"},
    {15, 300800015, "UIShop", "", 0, kAnywhere},
    {16, 300800016, "UIMap", "1"},
    {17, 300800017, "UIArena"},
    {18, 300800018, "UIGuild", "3", 0, kGuild},
    {19, 300800019, "UIRewardActivity", "", 0, kAnywhere},
    {20, 300800020, "UIOpenServerActivity", "", 0, kAnywhere},
    {21, 300800021, "UIResolveShop", "", 0, kAnywhere},
    {22, 300800022, "UIVipPrepaid", "0", 0, kAnywhere},
    {23, 300800023, "UILobbyActivity"},
    {24, 300800024, "UIVipPrepaid", "1", 0, kAnywhere},
    {25, 300800025, "UILobbyActivity", "", 0, kAnywhere},
    {26, 300800026, "UILobbyActivity"},
    {27, 300800027, "UIGuild", "7", 0, kGuild},
    {28, 5500001, "UIQifu", "", 0, kAnywhere},
    {29, 300800029, "UIStrong", "8"},
    {30, 300800032, "UIAllPlayActivity"},
    {31, 303102003, "UINewLottery", "credit", 0, kAnywhere},
    {32, 301900023, "UIAllPlayActivity", "1"},
    {33, 300200006, "UINewBastion"},
    {34, 900257, "UINewLottery", "", 0, kAnywhere},
    {35, 300401012, "UIWorldBoss", "5"},
    {36, 300800037, "", "", 100361},
    {38, 1028041, "UILobbyActivity"},
    {39, 1102601, "", "", 100359},
    {40, 902156, "UIRewardActivity"},
    {41, 401082, "", "", 100364},
    {42, 12037, "", "", 101521},
    {43, 606900001, "UIFaBao", "7"},
};
// Null for an unknown number; otherwise a pointer into the constant table, which stays valid.
const Way* Find(int32_t source) {
    const auto way =
        std::find_if(std::begin(kWays), std::end(kWays), [&](const Way& each) { return each.source == source; });
    return way == std::end(kWays) ? nullptr : way;
}
}  // namespace

void ItemSource::Show(int32_t source) {
    m_source = source;
    // Expects a number that has a row; SetSourceType has removed the others.
    m_label->SetText(Helpers::Language(Need(Find(source)).text));
}

void ItemSource::Go() {
    const Way& way = Need(Find(m_source));
    // Row 10 has both flags, so it skips this check but needs a guild. Row 4 has kGuild alone and
    // has to pass both.
    if (!(way.flags & kAnywhere) && Helpers::RestrictTeleportItem()) return;
    if ((way.flags & kGuild) && !GuildInfo::instance().GetIsUnLock(true)) return;
    constexpr int32_t kMerchant = 100105;  // in town
    // Closed after the checks, so a refusal leaves the item's card open.
    UIManager::instance().CloseUI<UIGoodsTips>();
    if (way.npc) return Helpers::GotoNPC(way.npc);
    // The shop is reached by a visit to its merchant and not by opening the window directly.
    if (way.window == PanelName<UIShop>()) return UIShop::Visit(kMerchant);
    const Ref<IUIPanel> panel = UIManager::instance().OpenInstead(way.window);
    // Tests for an empty text and not for zero, so the page "0" of row 22 is still sent.
    if (panel && *way.page) panel->SetCommand(way.page);
}

void EuqipSourceAttributePanel::SetSourceType(std::string_view preview) {
    std::vector<int32_t> known = Helpers::NormalDecodeToInt(preview);
    // "1;15;99" leaves 1 and 15, as 99 has no row.
    std::erase_if(known, [](int32_t source) { return !Find(source); });
    Helpers::Constitute(m_source, static_cast<int32_t>(known.size()));
    for (std::size_t i = 0; i < m_source.size(); ++i) {
        // There may be more rows than sources, left from a longer list; the surplus is hidden and
        // keeps its old number.
        m_source[i]->Object().SetActive(i < known.size());
        if (i < known.size()) m_source[i]->Show(known[i]);
    }
    Object().SetActive(!known.empty());
}

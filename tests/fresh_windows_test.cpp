#include <gmock/gmock.h>

#include "items/items_practice.h"
#include "net/servers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "proto/chat.pb.h"
#include "proto/common.pb.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"

// Whatever the player gains or loses while a window is open, it shows what it would show if it were opened just then.
// Every window and each of its tabs is tried; a new one needs no word here. The same holds for one that has stepped
// aside for another meanwhile, and comes back.
namespace {

// Goods and money that come and go: at each call what was taken the last time returns, and something else leaves. The
// player also pays, which many windows reward.
class Fortune {
public:
    explicit Fortune(PracticeLink& link) : m_link(link) {}

    void Turn() {
        ProtoNetWorkMessage::c2gs_chat words;
        words.set_channel_id(1);
        words.set_msg("充值 100");
        MapServer::instance().Send(words);
        constexpr int32_t kParts = 3, kPart = 900'000'000;
        const std::vector<ProtoNetWorkMessage::item_info> back = std::exchange(m_taken, {});
        std::vector<int32_t> slots;
        for (const auto& [slot, item] : BagSlots(*m_link.role)) slots.push_back(slot);
        ++m_turn;
        for (const int32_t slot : slots) {
            if (slot % kParts == m_turn % kParts) m_taken.push_back(*TakeFromBag(m_link, slot));
        }
        for (const auto& item : back) PutIntoBag(m_link, item);
        for (const PriceType money : {PriceType::Coin, PriceType::Gold, PriceType::BindCoin, PriceType::BindGold}) {
            if (m_turn % 2 == 0)
                GiveCoins(m_link, std::exchange(m_paid[money], 0), money);
            else
                for (int32_t part = kPart; part > 0; part /= 2) m_paid[money] += Pay(m_link, money, part) ? part : 0;
        }
    }

private:
    PracticeLink& m_link;
    int32_t m_turn = 0;
    std::vector<ProtoNetWorkMessage::item_info> m_taken;
    std::map<PriceType, int32_t> m_paid;
};

// What a window shows: its texts by path, and which row of each list is chosen.
struct View {
    std::map<std::string, std::vector<std::string>> texts;
    std::vector<std::pair<std::string, int32_t>> choices;

    explicit View(const Ref<IUIPanel>& panel) {
        if (!panel || !panel->IsActive()) return;
        for (const Label* label : panel->Object().AllBelow<Label>(false)) {
            if (!label->Text().empty()) texts[label->Object().Path()].push_back(label->Text());
        }
        std::map<std::string, int32_t> rows;
        for (const Toggle* toggle : panel->Object().AllBelow<Toggle>(false)) {
            const std::string path = toggle->Object().Path();
            const int32_t row = rows[path]++;
            if (toggle->Value()) choices.emplace_back(path, row);
        }
    }
    std::vector<std::string> At(const std::string& path) const {
        const auto found = texts.find(path);
        return found == texts.end() ? std::vector<std::string>() : found->second;
    }
};

class Looker {
public:
    static constexpr std::size_t kShares = 4;  // side by side in as many processes
    explicit Looker(std::size_t share, bool stepsAside = false) : m_stepsAside(stepsAside) {
        const std::vector<std::string> all = AllPanels();
        for (std::size_t i = share; i < all.size(); i += kShares) {
            if (all[i] != "UILoading") LookAt(all[i]);  // its tips are drawn by lot
        }
    }

private:
    void LookAt(const std::string& window) {
        std::vector<std::string> tabs{""};
        if (const Ref<IUIPanel> panel = Open(window, "")) {
            for (const Ref<Toggle>& tab : OtherTabs(panel->Object())) tabs.push_back(tab->m_label->Text());
        }
        for (const std::string& tab : tabs) {
            SCOPED_TRACE(window + " " + tab);
            Compare(window, tab);
        }
    }

    // What changes without a reason, as a clock does, proves nothing; nor does a window that begins with another
    // entry now.
    void Compare(const std::string& window, const std::string& tab) {
        Ref<IUIPanel> panel = Open(window, tab);
        m_world.Advance(1.2f);
        const View before(panel);
        m_world.Advance(1);  // any clock has gone on since
        const View later(panel), again(panel = Open(window, tab));
        const Ref<IUIPanel> other = m_stepsAside ? UIManager::instance().OpenInstead(OtherThan(window)) : nullptr;
        m_fortune.Turn();
        m_world.Advance(0.5f);
        if (other) UIManager::instance().CloseUI(*other);
        m_world.Advance(0.5f);
        const View after(panel), anew(Open(window, tab));
        if (after.choices != anew.choices) return;
        for (const auto& [path, texts] : anew.texts) {
            const bool isSteady = before.At(path) == again.At(path) && before.At(path) == later.At(path);
            EXPECT_EQ(isSteady ? after.At(path) : texts, texts) << path;
        }
    }

    static std::string OtherThan(const std::string& window) { return window == "UISystem" ? "UIMall" : "UISystem"; }

    Ref<IUIPanel> Open(const std::string& window, const std::string& tab) {
        if (m_last) UIManager::instance().CloseUI(*m_last);  // some stay when all are closed
        UIManager::instance().CloseAllUI();
        UIManager::instance().OpenUI("UIMain");
        m_world.Advance(0.2f);
        const Ref<IUIPanel> panel = m_last = UIManager::instance().OpenUI(window);
        m_world.Advance(0.4f);
        if (!panel || tab.empty()) return panel;
        for (const Ref<Toggle>& other : OtherTabs(panel->Object())) {
            if (other->m_label->Text() != tab) continue;
            TouchTab(*other);
            m_world.Advance(0.3f);
            break;
        }
        return panel;
    }

    const bool m_stepsAside;
    PracticeWorld m_world;
    Fortune m_fortune{m_world.link};
    Ref<IUIPanel> m_last;
};

// Whoever opens a window just before the link is lost sees in it what the server has, once that is back.
TEST(FreshWindows, AreFilledAfterALostLink) {
    PracticeWorld world;
    const struct {
        const char *window, *tab, *text;
        GameCode answer;
    } cases[] = {
        {"UISuperLuckyBigTurntable", "", "/Prizes_1/Number", GameCode::cmd_gs2c_lucky_turntable_init},
        {"UIIntegralturntable", "/ShopTab", "/Goods/Name", GameCode::cmd_gs2c_score_shop_open},
        {"UINewLottery", "", "/LeftTimes", GameCode::cmd_gs2c_get_lottery_info},
        {"UITeam", "", "/MyTeam/LeaderName", GameCode::cmd_gs2c_team_info_list_nearby},
    };
    for (const auto& each : cases) {
        const std::string window = each.window;
        const auto open = [&] {
            UIManager::instance().OpenAlone(window);
            world.Advance(0.5f);
            if (*each.tab != 0) world.Click(window + each.tab);
            world.Advance(0.5f);
        };
        world.server.Treat(each.answer, {.delay = 5});
        open();
        world.LoseLink();
        world.server.Untreat(each.answer);
        world.Advance(1);
        const std::string shown = world.IsShown(window + each.text) ? world.Text(window + each.text) : "";
        open();
        EXPECT_EQ(shown, world.Text(window + each.text)) << window;
        EXPECT_NE(shown, "") << window;
    }
}

TEST(FreshWindows, FirstShare) { Looker(0); }
TEST(FreshWindows, SecondShare) { Looker(1); }
TEST(FreshWindows, ThirdShare) { Looker(2); }
TEST(FreshWindows, FourthShare) { Looker(3); }
TEST(FreshWindows, FirstShareComesBack) { Looker(0, true); }
TEST(FreshWindows, SecondShareComesBack) { Looker(1, true); }
TEST(FreshWindows, ThirdShareComesBack) { Looker(2, true); }
TEST(FreshWindows, FourthShareComesBack) { Looker(3, true); }
}  // namespace

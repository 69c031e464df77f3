/*
 * Drives the page where a player looks for a guild and the window where he founds one. The list,
 * the chosen guild and the kind of search live in GuildFindInfoManager, and the page draws its
 * rows from there whenever Guild_Find_Ref comes. The tabs, the name search and the camp toggle go
 * through Start, which begins a new search and shows an empty list until the answer is in.
 * CreateInterFace checks a name before it asks for the guild.
 */
#include "features/guild_search/find_page.h"

#include "config/task_tables.h"
#include "features/camps/camp_manager.h"
#include "features/guild/guild_info.h"
#include "features/guild_search/guild_find_info.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/ui_helper.h"

SCRIPT(UIFindInfoNode, (m_emblem, m_name, m_level, m_leaderName, m_camp, m_number, m_limit, m_selete), ())
SCRIPT(UIFindorCreateFace,
       (m_all, m_recommend, m_ownCamp, m_nameInput, m_view, m_none, m_createInterFace, m_join, m_guilds),
       (ShowAll, ShowRecommended, Find, HaveCampGuild, Choose, Join, OpenCreateFace))
SCRIPT(CreateInterFace, (m_gold, m_name), (Create, Cancal))

namespace {
constexpr int32_t kNameIt = 70138;
GuildFindInfoManager& Guilds() { return GuildFindInfoManager::instance(); }
}  // namespace

void UIFindInfoNode::Init(const GuildFindInfo& info) {
    constexpr int32_t kApplied = 600055, kFromLevel = 600057;
    m_id = info.m_id;
    // Players choose these names, so they pass through Literal on their way into a label that may
    // read markup.
    m_name->SetText(Literal(info.m_name));
    m_level->SetText(ToText(info.m_level));
    m_emblem->SetSprite(GuildInfo::EmblemOf(info.m_level));
    m_leaderName->SetText(Literal(info.m_leaderName));
    m_camp->SetSprite(Helpers::GetCamp(info.m_camp));
    m_number->SetText(Format("{0}/{1}", info.m_count, info.m_maxcount));
    // One field says two things: kApplied (-1) once the player has asked, otherwise the level that
    // the guild wants.
    m_limit->SetText(info.m_limit == GuildFindInfo::kApplied ? Helpers::Language(kApplied)
                                                             : Helpers::Language(kFromLevel, info.m_limit));
}

// ---- The page

void UIFindorCreateFace::Created() {
    Listen(UIEventEnum::Guild_Find_Ref, this, &UIFindorCreateFace::RefList);
    m_view->onDragFinished = Callback(this, &UIFindorCreateFace::DragFinish);
}

void UIFindorCreateFace::Enabled() {
    m_createInterFace->SetActive(false);
    m_ownCamp->SetQuietly(Guilds().m_campShow == 1);
    Start(GuildButtonType::ALL);
}

// The first page may have been lost.
void UIFindorCreateFace::Frame() {
    // Asking again here is harmless, since SendGuildFindInfo returns at once while a page of this
    // search is awaited.
    if (m_seen.IsOld() && !Guilds().HasAnswer()) Guilds().SendGuildFindInfo();
}

void UIFindorCreateFace::Start(GuildButtonType type) {
    m_all->SetQuietly(type == GuildButtonType::ALL);
    m_recommend->SetQuietly(type == GuildButtonType::Recommend);
    if (type != GuildButtonType::Find) m_nameInput->SetQuietly("");
    // Search empties the list first, so RefList clears the old rows at once. HasAnswer() is false
    // by then, which keeps the "nothing found" text away until a page has come.
    Guilds().Search(type);
    RefList();
    m_view->ResetPosition();
}
void UIFindorCreateFace::ShowAll() {
    if (Guilds().FindType() != GuildButtonType::ALL) Start(GuildButtonType::ALL);
}
void UIFindorCreateFace::ShowRecommended() {
    if (Guilds().FindType() != GuildButtonType::Recommend) Start(GuildButtonType::Recommend);
}
void UIFindorCreateFace::Find() {
    if (m_nameInput->Value().empty()) return Helpers::Say(kNameIt);
    // The name must be stored before Start, because Search sends m_findName along and clears it
    // for the other kinds of search.
    Guilds().m_findName = m_nameInput->Value();
    Start(GuildButtonType::Find);
}
void UIFindorCreateFace::HaveCampGuild() {
    Guilds().m_campShow = m_ownCamp->Value() ? 1 : 0;
    // The kind of search stays: after a search by name, the same name is looked up again with the
    // new camp choice.
    Start(Guilds().FindType());
}

void UIFindorCreateFace::RefList() {
    // A redraw drops the choice, its mark and the join button together. Otherwise Join could ask
    // for a guild that no row shows as chosen.
    Guilds().m_selete = 0;
    Helpers::ShowRows(m_guilds, Guilds().m_findInfo, [](UIFindInfoNode& row, const auto& guild) {
        row.Init(guild.second);
        row.m_selete->SetQuietly(false);
    });
    const bool isEmpty = Guilds().HasAnswer() && Guilds().m_findInfo.empty();
    const bool hasCamp = CampManager::instance().m_campID != 0;  // without one, none takes him in
    m_none->SetText(!isEmpty  ? ""
                    : hasCamp ? "没有找到这样的帮会。不如自己建一个？"
                              : "先选定阵营，才有帮会可以加入。");
    m_join->SetEnabled(false);
}
void UIFindorCreateFace::DragFinish() {
    // HasMore stops the asking after a page that was not full, so dragging at the very end sends
    // nothing.
    if (Guilds().HasMore() && m_view->Below() <= 1) Guilds().SendGuildFindInfo();
}

void UIFindorCreateFace::Choose(SceneObject* row) {
    Guilds().m_selete = row->Get<UIFindInfoNode>()->m_id;
    m_join->SetEnabled(true);
}
void UIFindorCreateFace::Join() { Guilds().SendJoin(); }
void UIFindorCreateFace::OpenCreateFace() { m_createInterFace->SetActive(true); }

// ---- A new guild

void CreateInterFace::Refresh() {
    m_gold->SetText(Money::Price(Currency_Type::Shoe_Type, GuildSearchRequests::CreationPrice()));
}

void CreateInterFace::Cancal() { Object().SetActive(false); }
void CreateInterFace::Create() {
    constexpr int32_t kBannedWord = 10166, kBannedSign = 10167;
    const std::string& name = m_name->Value();
    const auto isIn = [&](const KeywordDef& word) {
        // An empty key would be found in every name, at position 0, and ban them all.
        return !word.m_key.empty() && name.find(word.m_key) != std::string::npos;
    };
    if (std::ranges::any_of(KeywordDefManager::instance().data(), isIn))
        return UIHelper::ShowHintOnlyOK(Helpers::Language(kBannedWord));
    // A name that StripMarkup changes holds markup. It is refused as a whole, as is one with a
    // line break, and not quietly altered.
    if (name.find('\n') != std::string::npos || StripMarkup(name) != name)
        return UIHelper::ShowHintOnlyOK(Helpers::Language(kBannedSign));
    if (!Money::CanPay(Currency_Type::Shoe_Type, GuildSearchRequests::CreationPrice())) return;
    // An empty name gets this far because the checks above find nothing in it: empty keys are
    // skipped and there is no markup to strip.
    if (name.empty()) return UIHelper::ShowHintOnlyOK(Helpers::Language(kNameIt));
    GuildSearchRequests::Create(name);
}

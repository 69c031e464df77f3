/*
 * Keeps the tips that wait for the player and shows one of them on a main screen button. Events
 * add or remove tips in NewTipsManager, and NewTipsInfo redraws from First, the tip in the
 * earliest filled place. A click leads to where that tip is answered and then takes it away, so
 * the next can have the button. There is one place per kind at most, and emptied places are used
 * again.
 */
#include "features/prompts/new_tips_manager.h"

#include "features/chat/sms_manager.h"
#include "features/guild/guild_info.h"
#include "features/main_screen/main_panel.h"
#include "features/prompts/prompt_requests.h"
#include "features/team/across_cloud_arrow.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

SCRIPT(NewTipsInfo, (m_tipsObj, m_itemSpr, m_numLabel), (OnClick))
static const MainScreenPart s_part{"NewTips", UIAnchorEnum::BottomLeft};

namespace {
const char* PictureOf(NewTipsType type) {
    // Without a default, a compiler can warn when a new kind has no picture.
    switch (type) {
        case NewTipsType::Tips_Mall: return "Main_icon_youjian";
        case NewTipsType::Tips_Team: return "Main_Icon_zudui";
        case NewTipsType::Tips_Friend: return "Main_icon_haoyoushenqing";
        case NewTipsType::Tips_PrivateChat: return "Main_Icon_siliao";
        case NewTipsType::Tips_AccrossCloudArrow: return "Main_Icon_chuanyunjian";
        case NewTipsType::Tips_Union:
        case NewTipsType::Tips_UnionAccept: return "Main_icon_banghuishenqing";
    }
    return "";
}

std::string Count(const NewTipsData& tip) {
    int32_t count = 0;
    for (const auto& [sender, each] : tip.TipsCount) count += each;
    // Senders with 2 and 3 show "5"; a total of 0 and private chats show no number.
    return count > 0 && tip.TipsType != NewTipsType::Tips_PrivateChat ? ToText(count) : "";
}

// The dialog outlives the tip: it keeps the invitation.
void AskToJoin(const GuildInvitation& invitation) {
    constexpr int32_t kInvites = 400005006;
    // Makes the handler for either answer. Each closes the dialog before sending, and holds its
    // own copy of the id.
    const auto answer = [id = invitation.guildId](bool joins) {
        return [id, joins] {
            UICommonHint::Close();
            PromptRequests::AnswerInvitation(id, joins);
        };
    };
    UIHelper::ShowHintOkCancal(Helpers::Language(kInvites, Literal(invitation.invitor), Literal(invitation.guild)),
                               answer(false), answer(true));
}
}  // namespace

// ---- The tips

std::optional<NewTipsData>* NewTipsManager::Place(NewTipsType type) {
    const auto found = std::find_if(m_places.begin(), m_places.end(),
                                    [&](const auto& place) { return place && place->TipsType == type; });
    // Points into the list itself, so it is good only until a place is added or the list is
    // cleared.
    return found == m_places.end() ? nullptr : &*found;
}
const NewTipsData* NewTipsManager::Find(NewTipsType type) const {
    // Place changes nothing by itself; the cast spares a second search, and the result is const
    // again.
    const auto* place = const_cast<NewTipsManager*>(this)->Place(type);
    return place ? &**place : nullptr;
}
const NewTipsData* NewTipsManager::First() const {
    // The earliest place isn't always the oldest tip: with mail in place 0 and team in 1, removing
    // mail and adding a friend tip puts the friend first.
    const auto found = std::find_if(m_places.begin(), m_places.end(), [](const auto& place) { return !!place; });
    return found == m_places.end() ? nullptr : &**found;
}

void NewTipsManager::AddTipsData(const NewTipsData& data) {
    if (auto* place = Place(data.TipsType)) {
        // A new count replaces the sender's old one: 2 followed by 3 gives 3, not 5.
        for (const auto& [sender, count] : data.TipsCount) (*place)->TipsCount[sender] = count;
    } else if (m_free.empty()) {
        m_places.emplace_back(data);
    } else {
        m_places[m_free.back()] = data;
        m_free.pop_back();
    }
}

void NewTipsManager::RemoveTipsData(NewTipsType type) {
    auto* place = Place(type);
    if (!place) return;
    // These tips go one at a time, counted under sender 0: with 3 waiting, two calls return here
    // and the third empties the place.
    if (type == NewTipsType::Tips_AccrossCloudArrow && --(*place)->TipsCount[int64_t{0}] > 0) return;
    place->reset();
    // The place is emptied, not erased, because erasing would shift the others and make the
    // indexes in m_free wrong.
    m_free.push_back(static_cast<std::size_t>(place - m_places.data()));
}

void NewTipsManager::RemoveSender(NewTipsType type, const NewTipsData::Sender& sender) {
    auto* place = Place(type);
    if (!place) return;
    (*place)->TipsCount.erase(sender);
    if ((*place)->TipsCount.empty()) RemoveTipsData(type);
}

void NewTipsManager::ClearData() {
    // Both go together, since m_free holds indexes into m_places.
    m_places.clear();
    m_free.clear();
}

// ---- The button

void NewTipsInfo::Created() {
    Listen(UIEventEnum::AddNewTips, this, &NewTipsInfo::AddNewTips);
    Listen(UIEventEnum::RefreshShowTips, this, &NewTipsInfo::Show);
    Listen(UIEventEnum::RemoveTipsData, this, &NewTipsInfo::RemoveOldTips);
    Show();
}

void NewTipsInfo::AddNewTips(std::shared_ptr<NewTipsData> data) {
    // Null adds nothing, but the button is still redrawn.
    if (data) NewTipsManager::instance().AddTipsData(*data);
    Show();
}
void NewTipsInfo::RemoveOldTips(NewTipsType type) {
    NewTipsManager::instance().RemoveTipsData(type);
    Show();
}

void NewTipsInfo::Show() {
    const NewTipsData* tip = NewTipsManager::instance().First();
    m_tipsObj->SetActive(tip != nullptr);
    if (!tip) return;
    Meaning::Set(*m_tipsObj, static_cast<int64_t>(tip->TipsType));
    m_itemSpr->SetSprite(PictureOf(tip->TipsType));
    m_numLabel->SetText(Count(*tip));
}

// A tip goes once the player was led to its answer, and an invitation once it was offered.
void NewTipsInfo::OnClick() {
    NewTipsManager& tips = NewTipsManager::instance();
    if (!tips.First()) return;
    // A copy, because First points into the list, which the removals below change while the tip is
    // still needed.
    const NewTipsData tip = *tips.First();
    // There is a first sender: the constructor puts one in, and RemoveSender drops the tip along
    // with its last.
    const NewTipsData::Sender sender = tip.TipsCount.begin()->first;
    UIManager& panels = UIManager::instance();
    switch (tip.TipsType) {
        case NewTipsType::Tips_Mall: panels.OpenAlone("UISocial", "2"); break;
        case NewTipsType::Tips_Friend: panels.OpenAlone("UISocial", "Validate"); break;
        case NewTipsType::Tips_Team:
            panels.OpenAlone("UITeam");
            Raise(UIEventEnum::Show_RequestList);
            break;
        case NewTipsType::Tips_PrivateChat:
            if (const auto* name = std::get_if<std::string>(&sender)) SMSManager::TalkTo(*name);
            break;
        case NewTipsType::Tips_Union:
            // If the guild is still locked no panel opens, yet the tip goes all the same.
            if (GuildInfo::instance().GetIsUnLock(true)) panels.OpenAlone("UIGuild", "5");
            break;
        case NewTipsType::Tips_AccrossCloudArrow: AcrossCloudArrowManager::instance().Show(); break;
        case NewTipsType::Tips_UnionAccept:
            if (const auto* invitation = std::get_if<std::shared_ptr<GuildInvitation>>(&sender))
                AskToJoin(**invitation);
            // Takes away just the invitation offered and returns. A break would reach
            // RemoveOldTips and drop those of other senders too.
            tips.RemoveSender(tip.TipsType, sender);
            return Show();
    }
    RemoveOldTips(tip.TipsType);
}

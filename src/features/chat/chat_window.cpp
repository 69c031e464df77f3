/*
 * Runs the chat window: it shows the lines of one channel, keeps the player's drafts and sends
 * what he writes. The state lives in SMSManager, so drafts, links and the chosen channel outlast
 * the window. ChooseChannel sets the channel first and then brings every widget in line with it;
 * Chat_Init later adds new lines through Init. SendOnClick checks, turns a link into markup, masks
 * the text and passes it to ChatRequests. UIChatMin, at the end, edits which channels the strip
 * hides and whose voices stay silent.
 */
#include "features/chat/chat_window.h"

#include "config/map_tables.h"
#include "config/settings.h"
#include "features/bag/bag_grid.h"
#include "features/character/player_requests.h"
#include "features/chat/chat_line.h"
#include "features/chat/chat_requests.h"
#include "features/chat/sms_manager.h"
#include "features/friends/friend_requests.h"
#include "features/guild/guild_info.h"
#include "features/guild/guild_requests.h"
#include "features/magic_treasures/fabao_item.h"
#include "features/prompts/new_tips.h"
#include "features/team/team_manager.h"
#include "features/team/team_requests.h"
#include "features/voice/voice_button.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/widget_lists.h"
#include "game/game_global_data.h"
#include "game/red_dots.h"
#include "game/unlock_functions.h"
#include "items/item.h"
#include "net/servers.h"
#include "platform/objects/clock.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/scroll_view.h"
#include "player/player_data.h"
#include "scene/map_data.h"
#include "ui/ui_button_list.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/main_character.h"
#include "units/unit_records.h"

SCRIPT(Chat, (m_channels, m_input, m_line, m_name, m_voice, m_inputInfos, m_none, m_tipslabel, m_items),
       (ChannelOnClick, SendOnClick, InputOnChange, InsertOnClick, AddPostion, SetMiniChat, Close))
SCRIPT(UIChat, (), ())
SCRIPT(UIChatMin, (m_channels, m_voices), (ChannelOnClick))
SCRIPT(ChatMinWnd, (), ())

namespace {
constexpr int32_t kWait = 70033;
// The order is that of the tabs in the window: m_channels[i] stands for kTabs[i], here and in
// UIChatMin. Camp has no tab.
constexpr ChatChannel_Type kTabs[] = {ChatChannel_Type::World,   ChatChannel_Type::Faction, ChatChannel_Type::Team,
                                      ChatChannel_Type::Current, ChatChannel_Type::Private, ChatChannel_Type::Recruit,
                                      ChatChannel_Type::System};

SMSManager& Store() { return SMSManager::instance(); }

// Gives tabs.size() if the object is none of them, which UIChatMin uses to tell its two lists
// apart.
template <class T>
std::size_t PlaceOf(const std::vector<Ref<Toggle>>& tabs, const T* object) {
    const auto found =
        std::find_if(tabs.begin(), tabs.end(), [&](const auto& tab) { return &tab->Object() == object; });
    return static_cast<std::size_t>(found - tabs.begin());
}
}  // namespace

void Chat::Created() {
    UIPanelControl::Created();
    Listen(ChatBroadcast::Chat_Init, this, &Chat::Init);
    Listen(ChatBroadcast::PrivateOnClick, this, &Chat::PrivateChannelOnClick);
    Listen(ChatBroadcast::PortraitOnClick, this, &Chat::PortraitOnClick);
    Listen(ChatBroadcast::RecruitOnclick, this, &Chat::RecruitOnClick);
}

void Chat::Show() {
    UIPanelControl::Show();
    ChooseChannel(Store().ChatChangeType);
}
void Chat::Enabled() { ReadWhispers(); }  // some came while it stood aside
// The next opening starts on Current, unless somebody sets another channel before it, as TalkTo
// does.
void Chat::Close() {
    Store().ChatChangeType = ChatChannel_Type::Current;
    UIPanelControl::Close();
}

void Chat::ChannelOnClick(SceneObject* tab) { ChooseChannel(kTabs[PlaceOf(m_channels, tab)]); }

void Chat::ChooseChannel(ChatChannel_Type type) {
    constexpr int32_t kAlone = 492, kBesideName = 356, kInset = 44;
    // Both must be set before the calls below, which read the channel from the store and not from
    // the argument.
    Store().sendChannel = Store().ChatChangeType = type;
    for (std::size_t i = 0; i < m_channels.size(); ++i) m_channels[i]->SetQuietly(kTabs[i] == type);
    ShowWhatIsMissing(SMSManager::WhatIsMissing(type));
    const bool isPrivate = type == ChatChannel_Type::Private;
    m_name->Object().SetActive(isPrivate);
    m_voice->Object().SetActive(!isPrivate);
    m_voice->SetChannel(type);
    m_line->SetSize(isPrivate ? kBesideName : kAlone, m_line->Height());
    // Measured after the line has its new size: 356 - 44 = 312 beside a name, 492 - 44 = 448
    // alone.
    m_input->m_label->SetFitWidth(m_line->Width() - kInset);
    ShowDraft();
    ReadWhispers();
    // Forgetting the last line makes Init build all rows anew; otherwise it could add one row
    // below those of another channel.
    m_last = nullptr;
    Init(type);
}
void Chat::ReadWhispers() {
    // The channel is tested first, so that on any other one the whispers stay unread.
    if (Store().ChatChangeType != ChatChannel_Type::Private || !std::exchange(Store().IsUnread, false)) return;
    Raise(UIEventEnum::RemoveTipsData, NewTipsType::Tips_PrivateChat);
    // The red dot's rule reads IsUnread, so the dot is updated after the flag has been cleared.
    XRedDotMgr::instance().UpdateRedDot(XRedDotEnum::PrivateChat);
}
void Chat::ShowWhatIsMissing(int32_t missing) {
    const ChatChannel_Type type = Store().sendChannel;
    // These two channels have no input at all, even when nothing is missing.
    const bool isForReading = type == ChatChannel_Type::System || type == ChatChannel_Type::Recruit;
    m_missing = missing;
    m_tipslabel->SetText(missing != 0 ? Helpers::Language(missing) : "");
    m_inputInfos->SetActive(!isForReading && missing == 0);
}
// Team, guild and camp come and go while one talks.
void Chat::Frame() {
    const int32_t missing = SMSManager::WhatIsMissing(Store().sendChannel);
    // Compared with what is shown, so the widgets are touched only when the answer changes.
    if (missing != m_missing) ShowWhatIsMissing(missing);
}
void Chat::PrivateChannelOnClick() { ChooseChannel(ChatChannel_Type::Private); }

// One draft for everybody, one for whispers.
void Chat::ShowDraft() {
    const bool isPrivate = Store().sendChannel == ChatChannel_Type::Private;
    // Set quietly, because InputOnChange copies both fields into the store: run from here, it
    // would write the old name in m_name over privateChatName before the next line shows it.
    m_input->SetQuietly(isPrivate ? Store().privateChat : Store().publicChat);
    m_name->SetQuietly(Store().privateChatName);
}
void Chat::InputOnChange() {
    const bool isPrivate = Store().sendChannel == ChatChannel_Type::Private;
    (isPrivate ? Store().privateChat : Store().publicChat) = m_input->Value();
    // The name is stored with the private draft alone; on other channels its field is hidden and
    // may be out of date.
    if (isPrivate) Store().privateChatName = m_name->Value();
}

// A line that has just been said goes below the others; anything else is shown from its end.
void Chat::Init(ChatChannel_Type type) {
    // Chat_Init comes for every line on every channel; those not shown are read from the store
    // when their tab is chosen.
    if (type != Store().sendChannel) return;
    const SMSManager::Lines& lines = Store().data(type);
    // The place of the last line but one, where m_last must now be if exactly one line has come
    // since. With A, B shown and C added, lines[1] is B, so C alone gets a row. Pointers are
    // compared, so two lines with the same text do not pass for one, and it still works after the
    // oldest line has dropped out.
    const std::size_t before = lines.size() - (lines.size() < 2 ? 0 : 2);
    const bool isNext = m_last && lines.size() > 1 && lines[before] == m_last;
    m_last = lines.empty() ? nullptr : lines.back();
    m_none->SetActive(lines.empty());
    if (isNext) return Helpers::AddRow(m_items, SMSManager::kMost, [&](SMS& row) { row.Init(m_last); });
    Helpers::ShowRows(m_items, lines, [](SMS& row, const auto& line) { row.Init(line); });
    // The scroll view is found from the first row, so m_items must hold one even when the channel
    // is empty.
    m_items[0]->Object().GetAbove<ScrollView>()->GoToEnd();
}

// The checks go from the channel to the text to the connection and the horn. Each one that fails
// returns before anything is changed, so the draft and its link stay for another try.
void Chat::SendOnClick() {
    constexpr int32_t kNoHorn = 760012, kNoNetwork = 902412;
    if (!UnlockFunctionManager::IsUnlockByFunctionType(Function_Type::Current_Chat_Fun, true)) return;
    const ChatChannel_Type channel = Store().sendChannel;
    if (channel == ChatChannel_Type::System || channel == ChatChannel_Type::Recruit) return;
    if (const int32_t missing = SMSManager::WhatIsMissing(channel)) return Helpers::Say(missing);
    if (!MaySend(channel)) return;
    if (!MapServer::instance().IsConnected()) return Helpers::Say(kNoNetwork);  // and what he has typed stays
    const GlobalVariableDef* settings = Helpers::globalVariable();
    // Speaking to the world needs a horn. With none in the bag the player is offered one, and his
    // text waits.
    if (channel == ChatChannel_Type::World && settings && Helpers::GetPileNumber(settings->m_hornId) == 0) {
        return UIHelper::QuickToBuy(settings->m_hornId, Helpers::Language(kNoHorn), 1, 0, false);
    }

    std::string text = m_input->Value();
    int64_t itemId = 0;
    // A reference to the link in the store, so that the reset below clears the stored one.
    auto& link = Link();
    // The player may have deleted the placeholder from his text; then the link is not sent and the
    // text goes as it is.
    if (link && link->StandsIn(text)) {
        itemId = link->ItemId();
        text = link->Machining(text, channel);
    } else if (channel == ChatChannel_Type::World) {
        text = ChatText::ForWorld(text);
    }
    // Masking comes last, so that it also covers a link's name; the markup itself passes through
    // unchanged.
    text = ChatText::Mask(text);
    if (channel == ChatChannel_Type::Private) {
        ChatRequests::Whisper(m_name->Value(), text, itemId);
    } else {
        Say(channel, text, itemId);
    }
    link.reset();
    // Starts the pause that SMSManager::Wait counts for this channel.
    Store().saidAt[channel] = Clock::RealTime();
    m_input->SetValue("");
}

// Says the first reason that applies and returns false. The pause is checked before the name of a
// whisper.
bool Chat::MaySend(ChatChannel_Type channel) const {
    constexpr int32_t kVip = 306100001, kLevel = 306100002, kToWhom = 760008, kWhisperWhat = 760009, kWhat = 760010,
                      kToYourself = 760016;
    const auto refuse = [](const std::string& why) {
        Helpers::Say(why);
        return false;
    };
    // Each entry is a channel, the least level and the least VIP level: {2, 10, 0} closes the
    // world to players below level 10. Shorter entries are passed over, and a channel without an
    // entry has no limit.
    for (const auto& limit : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::CurrentChatOpen)) {
        if (limit.size() < 3 || limit[0] != static_cast<int32_t>(channel)) continue;
        if (Helpers::level() < limit[1]) return refuse(Helpers::Language(kLevel));
        if (Helpers::playerData().m_vipLevel < limit[2]) return refuse(Helpers::Language(kVip));
    }
    const bool isPrivate = channel == ChatChannel_Type::Private;
    const bool isEmpty = m_input->Value().empty();
    if (!isPrivate && isEmpty) return refuse(Helpers::Language(kWhat));
    const double wait = Store().Wait(channel);
    // Rounded up, so that 0.2 s left reads as 1 and never as 0.
    if (wait > 0) return refuse(Helpers::Language(kWait, ToText(std::ceil(wait))));
    if (!isPrivate) return true;
    if (m_name->Value().empty()) return refuse(Helpers::Language(kToWhom));
    if (isEmpty) return refuse(Helpers::Language(kWhisperWhat));
    return m_name->Value() != Helpers::playerInfo().m_name || refuse(Helpers::Language(kToYourself));
}

// Who repeats what others have heard talks to himself.
void Chat::Say(ChatChannel_Type channel, const std::string& text, int64_t itemId) {
    constexpr int32_t kUsually = 1800;
    const int32_t set = ConstDefineDefManager::instance().GetConstInt(ConstDefine::ChatSameTwice);
    const auto heard = Store().heard.find(text);
    // With the usual 1800 s, a text heard at 100 is new again at 1900. A setting of 0 means the
    // usual time.
    const bool isNew = heard == Store().heard.end() || Clock::RealTime() - heard->second >= (set != 0 ? set : kUsually);
    // Such a repeat is added to the player's own window and not sent, and nothing tells him so. A
    // line with an item is sent in any case.
    if (itemId == 0 && !isNew) {
        const GamePlayerInfo& self = Helpers::playerInfo();
        return Store().Add({.channel = channel,
                            .id = self.m_ID,
                            .name = self.m_name,
                            .text = text,
                            .vip = Helpers::playerData().m_vipLevel,
                            .career = self.m_career,
                            .sex = self.m_sex,
                            .level = self.m_level,
                            .self = true,
                            .sublimation = self.mSublimation});
    }
    ChatRequests::Say(channel, text, itemId);
}

// Follows sendChannel, so it matches the draft in m_input once ChooseChannel has run.
std::optional<ChatLink>& Chat::Link() {
    return Store().sendChannel == ChatChannel_Type::Private ? Store().privateLink : Store().publicLink;
}

// One at a time, and only where there is room for it.
void Chat::Insert(ChatLink link) {
    constexpr int32_t kOnlyOne = 10123;
    const std::string longer = m_input->Value() + link.Placeholder();
    // A link whose placeholder has been deleted does not count and is simply replaced.
    if (Link() && Link()->StandsIn(m_input->Value())) return Helpers::Say(kOnlyOne);
    // The limit counts UTF-16 units, and 0 means none. The placeholder has to fit as a whole,
    // since a cut one would no longer stand for the link: 37 units and a placeholder of 5 are
    // refused at a limit of 40.
    if (m_input->m_limit != 0 && Utf16Length(longer) > static_cast<std::size_t>(m_input->m_limit)) {
        return Helpers::Say("这一句放不下了");
    }
    Link() = std::move(link);
    m_input->SetValue(longer);
}

void Chat::InsertItem(const std::shared_ptr<Item>& item) {
    if (!item) return;
    // ChooseChannel also brings the public draft into m_input, so Insert then checks and extends
    // the text that will be sent.
    if (!m_inputInfos->IsActiveSelf()) ChooseChannel(ChatChannel_Type::World);  // nobody would see it here
    const bool isTreasure = item->GetItemType() == ITEM_TYPE::FABAO_ITEM;
    // A treasure's name comes with markup, which is stripped before the name goes into the link.
    const std::string name = isTreasure ? StripMarkup(FaBaoItem(item).Name()) : item->Name();
    Insert(ChatLink::ToItem(item->ID(), name, item->Quality(), static_cast<int32_t>(item->EquipStartID())));
}
void Chat::AddPostion() {
    const int32_t id = GameGlobalData::instance().mapData().m_mapID;
    const MapDef* map = MapDefManager::instance().GetDataByID(id);
    const MainCharacter* self = MainCharacter::instance();
    // Without a map entry or a body in the scene there is no place to name, so the click does
    // nothing.
    if (!map || !self || !self->m_control) return;
    Insert(ChatLink::ToPlace(id, Helpers::Language(map->m_mapName), self->m_control->Object().Position()));
}
void Chat::InsertOnClick() { UIManager::instance().OpenUI<UIPackage>()->ShowPackage(PackageLeftMenu::Menu_Chat); }
void Chat::SetMiniChat() { UIManager::instance().OpenUI<ChatMinWnd>(); }

void Chat::PortraitOnClick(Ref<SMS> line) {
    constexpr int32_t kWhisper = 10124, kLook = 10125, kFriend = 10126, kTeam = 10127, kGuild = 400005012,
                      kInvited = 400005013;
    const int64_t id = line->data()->id;
    // The actions run after this method has returned, so they hold copies of the name and the id.
    // Whispers go by name, the others by id.
    std::vector<UIButtonList::Entry> entries{
        {Helpers::Language(kWhisper), [name = line->data()->name] { SMSManager::TalkTo(name); }},
        {Helpers::Language(kLook), [id] { PlayerRequests::Look(id); }},
        {Helpers::Language(kFriend), [id] { FriendRequests::Add(id); }},
        {Helpers::Language(kTeam), [id] { TeamManager::instance().InvitePlayer(id); }}};
    // The guild entry appears for those whom checkLeagueLeader accepts.
    if (GuildInfo::instance().checkLeagueLeader()) {
        entries.emplace_back(Helpers::Language(kGuild), [id] {
            GuildRequests::Invite(id);
            Helpers::Say(kInvited);
        });
    }
    UIManager::instance().OpenUI<UIButtonList>()->SetButtons(std::move(entries), line->Object());
}
void Chat::RecruitOnClick(Ref<SMS> line) {
    constexpr int32_t kHaveTeam = 21136000;
    if (TeamManager::instance().HaveTeam()) return Helpers::Say(kHaveTeam);
    TeamRequests::Apply(line->data()->teamId);
}

void UIChat::Created() {
    UIPanelBase::Created();
    // The panel hears the broadcast and hands the item on to its Chat.
    Listen(ChatBroadcast::Chat_InsertItem, this, &UIChat::InsertItem);
}

void UIChatMin::Show() {
    UIPanelControl::Show();
    // The store keeps the channels that are switched off, so a box is ticked when its channel is
    // not in the set, and an empty set means all are on.
    for (std::size_t i = 0; i < m_channels.size(); ++i)
        m_channels[i]->SetQuietly(!Store().hiddenInStrip.contains(kTabs[i]));
    for (std::size_t i = 0; i < m_voices.size(); ++i) m_voices[i]->SetQuietly(!Store().silentVoices.contains(kTabs[i]));
}
void UIChatMin::ChannelOnClick(SceneObject* box) {
    // A box belongs to one of the two lists; the search in the other gives that list's size, and
    // that place is not used.
    const std::size_t place = PlaceOf(m_channels, box), voice = PlaceOf(m_voices, box);
    const bool isVoice = voice < m_voices.size();
    std::set<ChatChannel_Type>& off = isVoice ? Store().silentVoices : Store().hiddenInStrip;
    const ChatChannel_Type channel = kTabs[isVoice ? voice : place];
    // Value() is the state after the click: ticked takes the channel out of the set, cleared puts
    // it in. Both can be repeated without harm.
    if (box->Get<Toggle>()->Value()) {
        off.erase(channel);
    } else {
        off.insert(channel);
    }
}

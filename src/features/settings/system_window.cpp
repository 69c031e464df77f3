/*
 * Shows the player's settings and puts each change where it belongs. Switches and picture levels
 * go to the locally saved account data, the showing of other players to the global game data, and
 * the potion lines to the server. A SettingSwitch finds its field by name in a table, apart from
 * three names that it treats itself. A DrinkSetting sends its line only when it is disabled, and
 * closing the window saves the local data.
 */
#include "features/settings/system_window.h"

#include "combat/auto_realize.h"
#include "combat/setting_data.h"
#include "config/item_tables.h"
#include "config/settings.h"
#include "features/bag/quick_item.h"
#include "features/channel/sdk_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "proto/role.pb.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

SCRIPT(SettingSwitch, (m_setting, m_caption, m_text, m_toggle), (OnClick))
SCRIPT(DrinkSetting, (m_kind, m_icon, m_text, m_number, m_line), (Choose, OnSlide))
SCRIPT(QuickSetting, (m_index, m_icon, m_name, m_number), (Choose))
SCRIPT(SystemPanel, (m_pages, m_screen, m_img, m_iDValue),
       (ScreenClick, ImgClick, ChangeRole, ChangeServer, GameNotice))
SCRIPT(UISystem, (), ())

namespace {
LocallySaveFile& Store() { return LocallySaveFile::instance(); }

struct Switch {
    const char* name;
    // A pointer to the member lets one table serve both reading and Store().Set.
    bool AccountData::*field;
    bool isAboutOthers = false;                    // some maps show everybody, whatever one wants
    int32_t GlobalVariableDef::*atOnce = nullptr;  // buys so many
};
// The names are those that m_setting may hold. With a name that is neither here nor among the
// three below, a switch shows as off and a click changes nothing.
constexpr Switch kSwitches[] = {
    {"pushes", &AccountData::m_pushOnOff},
    {"wings", &AccountData::m_bShowWing},
    {"titles", &AccountData::m_bShowTitle, true},
    {"plates", &AccountData::m_bShowBind, true},
    {"petPlates", &AccountData::m_bShowPetBind, true},
    {"buyPotions", &AccountData::m_AutoBuyMedicine, false, &GlobalVariableDef::m_self_buy_medicine},
    {"buySunPotions", &AccountData::m_SPAutoBuyMedicine, false, &GlobalVariableDef::m_self_buy_special_medicine},
    {"pickDrugs", &AccountData::m_drugPick},
    {"pickProps", &AccountData::m_propPick},
    {"pickMoney", &AccountData::m_moneyPick},
    {"pickWhite", &AccountData::m_equWhitePick},
    {"pickGreen", &AccountData::m_equGreenPick},
    {"pickBlue", &AccountData::m_equBluePick},
    {"pickPurple", &AccountData::m_equPurplePick},
    {"pickGold", &AccountData::m_equGoldPick},
    {"pickOther", &AccountData::m_otherPick},
    {"resolve40", &AccountData::m_b0to40Resolution},
    {"resolve50", &AccountData::m_b50Resolution},
    {"resolve60", &AccountData::m_b60Resolution},
    {"resolve70", &AccountData::m_b70Resolution},
    {"resolve80", &AccountData::m_b80Resolution}};
// These aren't in the table because they don't lie in a bool of AccountData: the two volumes are
// floats, and the last one belongs to GameGlobalData.
constexpr const char *kMusic = "music", *kSounds = "sounds", *kOthers = "others";

const Switch* Find(const std::string& name) {
    const auto found = std::ranges::find(kSwitches, name, [](const Switch& each) { return std::string(each.name); });
    return found == std::end(kSwitches) ? nullptr : &*found;
}

void Mark(const std::vector<Ref<Toggle>>& choices, int32_t level) {
    // Levels are powers of two: the choices 0, 1 and 2 stand for 1, 2 and 4. The shift is done
    // before the comparison. A level that fits no choice leaves them all off.
    for (std::size_t i = 0; i < choices.size(); ++i) choices[i]->SetQuietly(level == 1 << i);
}
// The reverse of Mark: the third choice gives 4. An object that isn't among the choices counts as
// the first one.
int32_t LevelOf(const std::vector<Ref<Toggle>>& choices, const SceneObject* choice) {
    for (std::size_t i = 0; i < choices.size(); ++i) {
        if (&choices[i]->Object() == choice) return 1 << i;
    }
    return 1;
}
}  // namespace

// ---- Switches

bool SettingSwitch::Value() const {
    const AccountData& now = Store().data();
    if (m_setting == kMusic) return now.m_soundVolume > 0.5f;
    if (m_setting == kSounds) return now.m_sfxVolume > 0.5f;
    if (m_setting == kOthers) return GameGlobalData::instance().m_isShowPlayerMesh;
    const Switch* known = Find(m_setting);
    return known && now.*known->field;
}
void SettingSwitch::Enabled() {
    constexpr int32_t kBuys = 301602002;
    m_toggle->SetQuietly(Value());
    const Switch* known = Find(m_setting);
    const GlobalVariableDef* global = Helpers::globalVariable();
    // Built from m_caption each time, so the amount isn't appended again whenever the window
    // opens. Switches without an amount keep the text they have.
    if (known && known->atOnce && global) m_text->SetText(m_caption + Helpers::Language(kBuys, global->*known->atOnce));
}

void SettingSwitch::OnClick() {
    const bool on = !Value();
    const Switch* known = Find(m_setting);
    // The map is asked only about settings that concern other players; everything else may change
    // anywhere.
    const bool mayChange =
        (m_setting != kOthers && !(known && known->isAboutOthers)) || Helpers::GetMapTypeCanHandle(false);
    if (mayChange && m_setting == kMusic) {
        // The stored volume is what Value reads later, and the call after it changes the sound
        // that is playing. Either one alone would let the switch and the sound disagree.
        Store().Set(&AccountData::m_soundVolume, on ? 1.0f : 0.0f);
        AudioPlayHelper::SetMusicVol(on ? 1 : 0);
    } else if (mayChange && m_setting == kSounds) {
        Store().Set(&AccountData::m_sfxVolume, on ? 1.0f : 0.0f);
        AudioPlayHelper::SetSFXVol(on ? 1 : 0);
    } else if (mayChange && m_setting == kOthers) {
        GameGlobalData::instance().m_isShowPlayerMesh = on;
        Raise(SceneEventEnum::ShowPlayerTypeChange);
    } else if (mayChange && known) {
        Store().Set(known->field, on);
    }
    // Reads the value back instead of trusting "on". Where the map has refused the change, the
    // toggle returns to what still holds.
    m_toggle->SetQuietly(Value());
}

// ---- Potions

namespace {
struct Drink {
    QuickIndex_Type potion;
    DrinkLine line;
    int32_t SettingData::*item;
    int32_t SettingData::*percent;
    int32_t text;
};
// Kinds count from 1 and DrinkOf takes the row at kind - 1, so the order of the rows matters.
constexpr Drink kDrinks[] = {
    {QuickIndex_Type::Life, DrinkLine::Life, &SettingData::DrinkHpId, &SettingData::HpLine, 80054},
    {QuickIndex_Type::Mana, DrinkLine::Mana, &SettingData::DrinkMpId, &SettingData::MpLine, 80055},
    {QuickIndex_Type::Sun, DrinkLine::Sun, &SettingData::DrinkSpId, &SettingData::SpLine, 80054}};
// A kind outside of 1 to 3 takes the nearest row: 0 gives Life and 7 gives Sun.
const Drink& DrinkOf(int32_t kind) { return kDrinks[static_cast<std::size_t>(std::clamp(kind, 1, 3) - 1)]; }
}  // namespace

// Calls ShowPotion and not Show: Show would set the slider back to the kept percent and lose a
// line that the player has moved but that Keep hasn't stored yet.
void DrinkSetting::Created() { Listen(SettingBroadcast::InitAD, this, &DrinkSetting::ShowPotion); }

void DrinkSetting::Show() {
    const int32_t percent = GameGlobalData::instance().settingData().*DrinkOf(m_kind).percent;
    m_line->SetQuietly(static_cast<float>(percent) / 100);
    ShowPotion();
}
void DrinkSetting::ShowPotion() {
    const int32_t potion = GameGlobalData::instance().settingData().*DrinkOf(m_kind).item;
    const ItemDef* item = ItemDefManager::instance().GetDataByID(potion);
    m_icon->SetSprite(item ? item->m_bagicon : "");
    ShowHeld();
    Tell();
}
void DrinkSetting::ShowHeld() {
    const int32_t item = GameGlobalData::instance().settingData().*DrinkOf(m_kind).item;
    m_number->SetText(ToText(Helpers::GetPileNumber(item)));
}
// The slider runs from 0 to 1. A half gives 50, while its ends give 5 and 97 instead of 0 and 100.
int32_t DrinkSetting::Percent() const {
    constexpr float kLeast = 5, kMost = 97;
    return static_cast<int32_t>(std::lround(std::clamp(m_line->Value() * 100, kLeast, kMost)));
}
void DrinkSetting::Tell() {
    const Drink& drink = DrinkOf(m_kind);
    const ItemDef* item = ItemDefManager::instance().GetDataByID(GameGlobalData::instance().settingData().*drink.item);
    m_text->SetText(Helpers::Language(drink.text, Format("{0}%", Percent())) + (item ? item->m_name : ""));
}
void DrinkSetting::OnSlide() {
    // Moves the slider itself to the whole percent within the limits, so that it agrees with the
    // text and with what Keep will send. Pulled to 0.02, it goes to 0.05.
    m_line->SetQuietly(static_cast<float>(Percent()) / 100);
    Tell();
}
void DrinkSetting::Choose() { UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(DrinkOf(m_kind).potion); }

// The server keeps the line, once the player has settled on it.
void DrinkSetting::Keep() {
    const Drink& drink = DrinkOf(m_kind);
    // A reference, so that the assignment below changes the setting itself.
    int32_t& kept = GameGlobalData::instance().settingData().*drink.percent;
    // An unmoved line causes no request: with 50 kept and the slider at 0.5 nothing is sent.
    if (!m_line || Percent() == kept) return;
    kept = Percent();
    ItemRequests::SetDrinkLine(drink.line, kept);
}

void QuickSetting::Created() { Listen(UIEventEnum::BLL_UI_SetQuickItem, this, &QuickSetting::Changed); }
void QuickSetting::Show() {
    const SettingData& setting = GameGlobalData::instance().settingData();
    // Any index other than QuickIndex1 shows the second key.
    const bool isFirst = static_cast<QuickIndex_Type>(m_index) == QuickIndex_Type::QuickIndex1;
    const int32_t held = isFirst ? setting.QuickKeyOne : setting.QuickKeyTwo;
    const ItemDef* item = ItemDefManager::instance().GetDataByID(held);
    m_icon->SetSprite(item ? item->m_bagicon : "");
    m_name->SetText(item ? item->m_name : "未设置");
    // An empty key gets no number at all, while an item that has run out still shows its count.
    m_number->SetText(item ? ToText(Helpers::GetPileNumber(held)) : "");
}
void QuickSetting::Choose() {
    UIManager::instance().OpenUI<UIQuickItem>()->SetQuickType(static_cast<QuickIndex_Type>(m_index));
}

// ---- The window

namespace {
// Who plays with a channel's account leaves without a question.
void Leave(const std::string& question, void (*leave)()) {
    XSDKManager::UseSdk() ? leave() : UIHelper::Ask(question, leave);
}
}  // namespace

void SystemPanel::Show() {
    UIPanelControl::Show();
    const AccountData& now = Store().data();
    // Both levels are read from the store at each showing, since the toggles don't keep them by
    // themselves.
    Mark(m_screen, now.m_screenNumLevel);
    Mark(m_img, now.m_qualityLevel);
    m_iDValue->SetText(ToText(Helpers::playerInfo().m_ID));
}
void SystemPanel::SetCommand(const std::string& command) {
    // "1" opens the page at index 0, and so does a command that isn't a number. "0" gives -1,
    // which as a size_t is larger than any count of pages and fails the test below.
    const auto page = static_cast<std::size_t>(ReadInt(command).value_or(1) - 1);
    if (page < m_pages.size()) m_pages[page]->SetValue(true);
}

void SystemPanel::ScreenClick(SceneObject* choice) {
    const int32_t level = LevelOf(m_screen, choice);
    // The same level is used twice: here it takes effect for the running game, and the next line
    // stores it for Mark to show again.
    GameGlobalData::instance().SetShowPlayerType(static_cast<SettingTogType>(level));
    Store().Set(&AccountData::m_screenNumLevel, level);
}
void SystemPanel::ImgClick(SceneObject* choice) { Store().Set(&AccountData::m_qualityLevel, LevelOf(m_img, choice)); }

void SystemPanel::ChangeRole() {
    Leave("确定要返回角色选择界面吗？", [] {
        AutoRealize::instance().StopFindWay();
        // Saved here as well, before the request goes out, so that the changes don't depend on
        // Hide being called first.
        Store().Save();
        NetworkHelper::OpenHoldOn();
        MapServer::instance().Send(ProtoNetWorkMessage::c2gs_return_select_role());
    });
}
void SystemPanel::ChangeServer() {
    Leave("确定要返回到游戏登录界面吗？", [] {
        AutoRealize::instance().StopFindWay();
        // Only one of the two ways is taken: with the SDK its Logout runs and the event below
        // isn't raised from here.
        if (XSDKManager::UseSdk()) return XSDKManager::instance().Logout();  // which tells the outcome
        Raise(GameEventEnum::Game_Logout);
    });
}
void SystemPanel::GameNotice() {
    Close();
    UIManager::instance().OpenUI("UINotice");
}

void UISystem::Hide() {
    UIWindowBase::Hide();
    // The clicks above only call Set; this one Save on closing covers them together.
    Store().Save();
}

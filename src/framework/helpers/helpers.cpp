/*
 * Gives the rest of the game short ways to notices, texts, player data and clocks, and keeps
 * settings parsed from the tables. Most functions only forward to a manager. The settings are
 * filled by InitHelpers, which runs through Init and may run again: some are rebuilt on each run,
 * others are read only while they are still zero or empty.
 */
#include "framework/helpers/helpers.h"

#include "config/codes.h"
#include "config/language.h"
#include "config/settings.h"
#include "config/skill_tables.h"
#include "features/chat/sms_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/ui_events.h"
#include "framework/helpers/table_helper.h"
#include "framework/resources/audio_play_helper.h"
#include "framework/time/server_clock.h"
#include "game/game_global_data.h"
#include "game/local_save.h"
#include "game/session_order.h"
#include "platform/objects/clock.h"
#include "player/money.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

static const Step s_start{StartUp::Helpers, [] { Helpers::instance().Init(); }};
static const Step s_leaveRole{LeaveRole::Helpers, &Helpers::Renew};

namespace {
// Costs and levels for each grid: every piece counts, so that the later ones keep their places.
std::vector<int32_t> ForEachGrid(const char* column, const std::string& cell) {
    std::vector<int32_t> numbers;
    auto pieces = Split(cell, ';');
    // A closing separator is no grid of its own, but an empty piece in the middle is: "10;;3x;40;"
    // gives 10, 0, 0, 40. Calling back() relies on Split returning at least one piece, even for an
    // empty cell.
    if (pieces.back().empty()) pieces.pop_back();
    for (const std::string& piece : pieces) {
        const auto number = ReadInt(piece);
        if (!number) {
            DebugHelper::LogError(DebugTypeEnum::GameLogicLog,
                                  std::string(column) + " holds \"" + piece + "\", which is no number");
        }
        numbers.push_back(number.value_or(0));
    }
    return numbers;
}
}  // namespace

void Helpers::Say(const std::string& text) { Raise(UIEventEnum::NewMessage, text); }

// True for every result but 0, also for one without a text, so callers can stop on true alone. The
// first matching pair wins.
bool Helpers::IsRefused(int32_t result, Refusals texts) {
    if (result == 0) return false;
    const auto found = std::find_if(texts.begin(), texts.end(), [&](const auto& each) { return each.first == result; });
    if (found != texts.end()) {
        Say(found->second);
    } else {
        DebugHelper::LogError(DebugTypeEnum::MsgLog, Format("refused with the unknown result {0}", result));
    }
    return true;
}

void Helpers::SendSystemMsg(const std::string& str) {
    SMSManager::instance().Add(ChatChannel_Type::System, str, SMS_SystemType::SYSTEM);
}
void Helpers::SendFactionMsg(const std::string& str) {
    SMSManager::instance().Add(ChatChannel_Type::Faction, str, SMS_SystemType::SYSTEM);
}

std::string Helpers::Language(int32_t languageId) {
    const std::string* text = LanguageManager::instance().GetValueById(languageId);
    // A text that exists but is empty also falls through to the id, without a log entry. Id 0
    // isn't logged either; it gives "0".
    if (text && !text->empty()) return *text;
    if (!text && languageId != 0)
        DebugHelper::LogError(DebugTypeEnum::UILog, Format("there is no text {0}", languageId));
    return ToText(languageId);
}

PlayerData& Helpers::playerData() { return GameGlobalData::instance().playerData(); }
// Needs m_info to be set, and so does level().
GamePlayerInfo& Helpers::playerInfo() { return *playerData().m_info; }
int32_t Helpers::level() { return playerInfo().m_level; }

int64_t Helpers::GetNumWithCurrencyType(Code type) {
    // Gold_Type is answered with the amount held of BindGold_Type; other types are asked for as
    // they are.
    const bool isCoin = type.value == static_cast<int32_t>(Currency_Type::Gold_Type);
    return Money::Held(isCoin ? Code(Currency_Type::BindGold_Type) : type);
}

const GlobalVariableDef* Helpers::globalVariable() { return GlobalVariableDefManager::instance().GetDataByID(1); }

const OfflineExpDef* Helpers::offlineExp() {
    // Stands in when the table has no row 1, so callers needn't test for null as they must with
    // globalVariable(). Being static, it outlives every pointer handed out.
    static const OfflineExpDef none;
    const OfflineExpDef* def = OfflineExpDefManager::instance().GetDataByID(1);
    return def ? def : &none;
}

double Helpers::time() { return Clock::RealTime(); }
// Whole seconds, the rest cut off: 1000999 milliseconds give 1000.
int64_t Helpers::serverTime() { return ServerClock::Milliseconds() / 1000; }
DateTime Helpers::DTServerTime() { return DateTime::FromUnixMilliseconds(ServerClock::Milliseconds()); }

void Helpers::SetVol() {
    const AccountData& account = LocallySaveFile::instance().data();
    AudioPlayHelper::SetMusicVol(account.m_soundVolume);
    AudioPlayHelper::SetSFXVol(account.m_sfxVolume);
}

void Helpers::InitHelpers() {
    // The ranges are appended below, so a second run would double them without this. The other
    // lists are assigned whole.
    mPkValueInterval.clear();
    if (const GlobalVariableDef* global = globalVariable()) {
        for (const std::string& range : Split(global->m_pk, ';')) {
            auto& numbers = mPkValueInterval.emplace_back();
            // An unreadable bound becomes 0 and keeps its place, so "100,x" gives 100 and 0 and
            // the upper bound stays second.
            for (const std::string& piece : Split(range, ',')) numbers.push_back(ReadInt(piece).value_or(0));
        }
        m_SocialID = Split(global->m_social_number, ',');
        m_openBagGold = ForEachGrid("m_openGridGold", global->m_openGridGold);
        m_openBagLv = ForEachGrid("m_openGridlevel", global->m_openGridlevel);
    }

    const auto& constants = ConstDefineDefManager::instance();
    // From here on, 0 or an empty list means not read yet, and values already found are kept on a
    // later run.
    if (carriagetaskid == 0) carriagetaskid = constants.GetConstInt(ConstDefine::CarriageTaskID);
    if (relivewangtaskid == 0 || relivewangnpcid == 0) {
        const auto ids = Split(constants.GetConstString(ConstDefine::ReliveWangIDs), ';');
        // With fewer than two pieces both ids stay as they were, and the next run tries again.
        if (ids.size() >= 2) {
            relivewangtaskid = ReadInt(ids[0]).value_or(0);
            relivewangnpcid = ReadInt(ids[1]).value_or(0);
        }
    }
    // The same constant as above, but its number instead of its text: a row with "11;12" and 13
    // gives task 11, NPC 12 and copy NPC 13.
    if (relivewangcopynpcid == 0) relivewangcopynpcid = constants.GetConstInt(ConstDefine::ReliveWangIDs);
    if (m_MonsterList.empty()) {
        m_MonsterList = TableHelper::GetIntArray(constants.GetConstString(ConstDefine::MonsterHeadShow), ",");
        // Zeros name no monster to show: "5,0,9" leaves 5 and 9.
        std::erase(m_MonsterList, 0);
    }
    // These three are static, so they outlast a single Helpers object, and the list decides for
    // all of them whether to read again. One constant supplies the lot: its number is the
    // cooldown, its list the item ids, and its text the id of the tip.
    if (SunDragIDList.empty()) {
        AutoDrinkCD = static_cast<float>(constants.GetConstInt(ConstDefine::AutoDrinkCD));
        if (AutoDrinkCD == 0) AutoDrinkCD = 6;
        SunDragIDList = constants.GetConstIntList(ConstDefine::AutoDrinkCD).value_or(std::vector<int32_t>{});
        SunDragTipStr = Language(ReadInt(constants.GetConstString(ConstDefine::AutoDrinkCD)).value_or(0));
    }
}

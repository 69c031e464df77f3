/*
 * Keeps accounts, roles' log-in times and a few client values in memory and writes them to
 * Preferences as texts. Load has to run first: it clears the store of another client version,
 * reads everything and applies the chosen account's settings. Later changes either save at once or
 * set m_isChanged, which a step run each second turns into a Save. One table of fields drives the
 * reading, writing and blanking of account records. A record that can't be read is logged and left
 * out, so it doesn't stop the others.
 */
#include "game/local_save.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "features/channel/sdk_manager.h"
#include "framework/core/broadcast_events.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/game_state.h"
#include "game/session_order.h"
#include "net/network_helper.h"
#include "platform/device/files.h"
#include "platform/device/preferences.h"
#include "platform/draw/picture.h"
#include "units/player_manager.h"

namespace {
using nlohmann::json;

// The fields of an account's record in the order of the file. All values are texts.
struct Field {
    // A row ties a key to a member of AccountData. The variant holds a pointer to a member of one
    // of five types, and std::visit picks the matching Read or ToText.
    const char* key;
    std::variant<bool AccountData::*, float AccountData::*, int32_t AccountData::*, int64_t AccountData::*,
                 std::string AccountData::*>
        member;
    // A record without a required key is refused as a whole; without another key the member keeps
    // its first value.
    bool isRequired = false;
};
// The keys are those of the stored records and don't always match the members: m_bCampKill holds
// m_bShowWing. A changed key would lose the stored setting, and for a required one it would make
// older records unreadable.
const Field kFields[] = {{"m_sfxOnOff", &AccountData::m_sfxOnOff, true},
                         {"m_soundOnOff", &AccountData::m_soundOnOff, true},
                         {"m_sfxVolume", &AccountData::m_sfxVolume, true},
                         {"m_soundVolume", &AccountData::m_soundVolume, true},
                         {"m_account", &AccountData::m_account, true},
                         {"m_passwordSign", &AccountData::m_passwordSign},
                         {"m_qualityLevel", &AccountData::m_qualityLevel, true},
                         {"m_screenNumLevel", &AccountData::m_screenNumLevel, true},
                         {"m_hpDrugId", &AccountData::m_hpDrugId, true},
                         {"m_mpDrugId", &AccountData::m_mpDrugId, true},
                         {"m_pushOnOff", &AccountData::m_pushOnOff, true},
                         {"m_bCampKill", &AccountData::m_bShowWing},
                         {"m_AutoBuyMedicine", &AccountData::m_AutoBuyMedicine},
                         {"m_SPAutoBuyMedicine", &AccountData::m_SPAutoBuyMedicine},
                         {"m_bShowTitle", &AccountData::m_bShowTitle},
                         {"m_bShowBind", &AccountData::m_bShowBind},
                         {"m_bShowPetBind", &AccountData::m_bShowPetBind},
                         {"m_bRecSettingPush", &AccountData::m_bRecShowSettingPush},
                         {"m_drugPick", &AccountData::m_drugPick},
                         {"m_propPick", &AccountData::m_propPick},
                         {"m_moneyPick", &AccountData::m_moneyPick},
                         {"m_equWhitePick", &AccountData::m_equWhitePick},
                         {"m_equGreenPick", &AccountData::m_equGreenPick},
                         {"m_equBluePick", &AccountData::m_equBluePick},
                         {"m_equPurplePick", &AccountData::m_equPurplePick},
                         {"m_equGoldPick", &AccountData::m_equGoldPick},
                         {"m_otherPick", &AccountData::m_otherPick},
                         {"mb0to40Resolve", &AccountData::m_b0to40Resolution},
                         {"mb50Resolve", &AccountData::m_b50Resolution},
                         {"mb60Resolve", &AccountData::m_b60Resolution},
                         {"mb70Resolve", &AccountData::m_b70Resolution},
                         {"mb80Resolve", &AccountData::m_b80Resolution}};

[[noreturn]] void Unreadable(const std::string& what) { throw std::runtime_error(what + " can't be read"); }

// A text that doesn't fit the type ends in an exception, which ReadAccount catches for each field.
// Texts are taken as they are.
void Read(const std::string& text, bool& value) { value = Need(ReadBool(text)); }
void Read(const std::string& text, float& value) { value = Need(ReadFloat(text)); }
void Read(const std::string& text, int32_t& value) { value = Need(ReadInt(text)); }
void Read(const std::string& text, int64_t& value) { value = Need(ReadLong(text)); }
void Read(const std::string& text, std::string& value) { value = text; }

// Throws if the text is no JSON or lacks a required key; LoadAccounts catches that and goes on
// with the next account.
AccountData ReadAccount(const std::string& text) {
    const json record = json::parse(text);
    AccountData account;
    for (const Field& field : kFields) {
        const auto found = record.find(field.key);
        if (found == record.end()) {
            if (field.isRequired) Unreadable(field.key);
            continue;
        }
        // A value of the wrong JSON type lands here too, since get throws for it. One bad value
        // costs one setting, not the account.
        try {
            std::visit([&](auto member) { Read(found->get<std::string>(), account.*member); }, field.member);
        } catch (const std::exception&) {  // it keeps its first value
            DebugHelper::LogError(DebugTypeEnum::RunningLog, std::string(field.key) + " can't be read");
        }
    }
    // Records of early versions held the password itself.
    const auto old = record.find("m_password");
    // Applies only if the record has no m_passwordSign at all; an empty sign counts as present.
    // The sign is then made from the old password, and the next Save writes the sign in its place.
    if (!record.contains("m_passwordSign") && old != record.end() && !old->get<std::string>().empty()) {
        account.m_passwordSign = LocallySaveFile::PasswordSign(old->get<std::string>());
    }
    return account;
}

// Names come from servers, broken ones too.
template <class Json>
std::string Text(const Json& record) {
    // The replace handler puts a substitute character for broken UTF-8, where dump would otherwise
    // throw and stop the save. The -1 keeps the text on one line.
    return record.dump(-1, ' ', false, json::error_handler_t::replace);
}

// The ordered type keeps the fields in the order of kFields; plain json would sort them by key.
std::string WriteAccount(const AccountData& account) {
    nlohmann::ordered_json record;
    for (const Field& field : kFields) {
        // m_password is written empty, just before the sign, so the record has the key but not the
        // password.
        if (std::string_view(field.key) == "m_passwordSign") record["m_password"] = "";
        std::visit([&](auto member) { record[field.key] = ToText(account.*member); }, field.member);
    }
    return Text(record);
}

// Accounts have keys of their own, so that no name meets another key. Stores of earlier versions have the bare name.
constexpr std::string_view kAccount = "account/";
std::string AccountKey(const std::string& name) { return std::string(kAccount) + name; }
// The semicolon separates names in accList, so it can't stand in one. The percent sign goes first,
// or the one in %3B would be escaped again: "a;b%" becomes "a%3Bb%25".
std::string Escaped(const std::string& name) { return Replace(Replace(name, "%", "%25"), ";", "%3B"); }
// Undoes the two replacements in reverse order. A name that is itself "%3B" is stored as "%253B",
// which holds no "%3B", and so comes back unchanged.
std::string Unescaped(const std::string& name) { return Replace(Replace(name, "%3B", ";"), "%25", "%"); }

// "2026-12-22 23:50:05"
std::string DateText(const DateTime& time) {
    // Seven becomes "07", twelve stays "12".
    const auto two = [](int32_t part) { return (part < 10 ? "0" : "") + ToText(part); };
    std::string year = ToText(time.Year());
    // Fills the year up to four digits: 987 becomes "0987". A longer year gets no zeros, since the
    // size is capped at 4 before the subtraction.
    year.insert(0, 4 - std::min<std::size_t>(year.size(), 4), '0');
    return Format("{0}-{1}-{2} {3}:{4}:{5}", year, two(time.Month()), two(time.Day()), two(time.Hour()),
                  two(time.Minute()), two(time.Second()));
}
// Both separators become spaces, so one Split gives the six numbers: the example above yields
// 2026, 12, 22, 23, 50 and 5. Only LoadRoles calls this, and it catches a failure for each role.
DateTime ReadDate(const std::string& text) {
    std::vector<int32_t> parts;
    for (const std::string& piece : Split(Replace(Replace(text, "-", " "), ":", " "), ' ')) {
        parts.push_back(Need(ReadInt(piece)));
    }
    return DateTime(At(parts, 0), At(parts, 1), At(parts, 2), At(parts, 3), At(parts, 4), At(parts, 5));
}

void LogError(const char* what, const std::exception& error) {
    DebugHelper::LogError(DebugTypeEnum::RunningLog, std::string(what) + error.what());
}

constexpr const char* kRoleTime = "m_roleLoginTime";

// A game that is killed loses at most the last second.
const Step s_entered{EnterRole::LocallySaveFile, [] { LocallySaveFile::instance().Save(); }};
// SetTime and RemoveTime only mark a change, so several of them within a second cost one Save.
const Step s_changed{EachSecond::LocallySaveFile, [] { LocallySaveFile::instance().SaveChanges(); }};

// Removes all preferences and the files directly in the persistent folder; folders in it stay with
// their content. Errors go into the code, so a file that can't be removed doesn't stop the start.
void ClearStore() {
    Preferences::DeleteAll();
    std::error_code error;
    for (const auto& file : std::filesystem::directory_iterator(Files::PersistentFolder(), error)) {
        if (file.is_regular_file(error)) std::filesystem::remove(file, error);
    }
}
}  // namespace

// The digest is taken over UTF-16 with the low byte first: "A" gives the bytes 41 00 in
// hexadecimal. Another encoding or byte order would give other signs, and the stored ones would no
// longer match.
std::string LocallySaveFile::PasswordSign(std::string_view password) {
    std::string bytes;
    for (const char16_t unit : ToUtf16(password)) {
        bytes += static_cast<char>(unit & 0xFF);
        bytes += static_cast<char>(unit >> 8);
    }
    return Helpers::GetMD5(bytes);
}

void LocallySaveFile::Load() {
    // A store without a version differs too, so it is also cleared. This has to come before
    // anything is read, or values of the old version would live on in memory.
    if (Preferences::GetText("m_Version") != Define::ClientVersion) ClearStore();
    m_Version = Define::ClientVersion;

    m_seleteAcc.clear();
    // The last argument turns exceptions off: a broken text gives a value that is no object, and
    // the block below is skipped.
    const json system = json::parse(Preferences::GetText("SystemData", "{}"), nullptr, false);
    if (system.is_object()) {
        m_resvec = system.contains("m_resvec") && system["m_resvec"].is_number_integer()
                       ? system["m_resvec"].get<int32_t>()
                       : 0;
        if (system.contains("m_seleteAcc") && system["m_seleteAcc"].is_string()) m_seleteAcc = system["m_seleteAcc"];
    }
    m_resourceVersion = Preferences::GetText("m_resourceVersion");
    // Nothing stored means that the resources are those the client came with.
    if (m_resourceVersion.empty()) m_resourceVersion = Define::ResourceVersion;
    // Without a readable value the agreement counts as given.
    m_bAgreement = ReadBool(Preferences::GetText("m_bAgreement")).value_or(true);
    if (DebugHelper::ShowLog()) {
        DebugHelper::Log(DebugTypeEnum::ResourseLog, "file load ; m_resourceVersion is === " + m_resourceVersion);
    }
    m_downloadResourceVersion = Preferences::GetText("m_downloadResourceVersion");
    m_downloadFinishResourceList.clear();
    if (const std::string list = Preferences::GetText("m_downloadFinishResourceList"); !list.empty()) {
        m_downloadFinishResourceList = Split(list, '#');
    }
    m_ClientTime = DateTime(ReadLong(Preferences::GetText("m_ClientTime")).value_or(0));
    m_LastPlayerId = ReadLong(Preferences::GetText("m_LastPlayerId")).value_or(0);
    m_LastLoginUrl = Preferences::GetText("m_LastLoginUrl");
    // Needs m_seleteAcc from above, which it checks against the accounts it finds. Apply comes
    // last, because data() depends on both.
    LoadAccounts();
    LoadRoles();
    Apply(data());
}

// Joins two sources: the stored list and the keys that begin with the account prefix. A name found
// in both is read once.
void LocallySaveFile::LoadAccounts() {
    m_accList.clear();
    const std::string list = Preferences::GetText("accList");
    std::vector<std::string> names = list.empty() ? std::vector<std::string>{} : Split(list, ';');
    for (const std::string& key : Preferences::Keys()) {  // another client's list may lack some
        // The loop below expects names as they stand in the list, so a name taken from a key is
        // escaped first.
        if (key.starts_with(kAccount)) names.push_back(Escaped(key.substr(kAccount.size())));
    }
    for (const std::string& piece : names) {
        // Without a key of the new form the record is stored under the bare name. Old lists didn't
        // escape names, so the piece is then used as it stands.
        const bool isOld = !Preferences::Has(AccountKey(Unescaped(piece)));
        const std::string name = isOld ? piece : Unescaped(piece);
        if (m_accList.contains(name)) continue;
        try {
            m_accList.emplace(name, ReadAccount(Preferences::GetText(isOld ? name : AccountKey(name))));
            // Noted only after the record was read, so an unreadable old one isn't deleted by the
            // next Save.
            if (isOld) m_oldKeys.push_back(name);
        } catch (const std::exception& error) {
            LogError("init save data error ,error is  ", error);
        }
    }
    // A chosen account that wasn't loaded is dropped; data() then gives the neutral settings.
    if (!m_accList.contains(m_seleteAcc)) m_seleteAcc.clear();
}

void LocallySaveFile::LoadRoles() {
    m_roleList.clear();
    const std::string list = Preferences::GetText("playerIDList");
    std::vector<std::string> ids = list.empty() ? std::vector<std::string>{} : Split(list, ';');
    for (const std::string& key : Preferences::Keys()) {  // another client's list may lack some
        const bool isListed = std::find(ids.begin(), ids.end(), key) != ids.end();
        // Roles are stored under their bare number, so an unlisted key counts only if it is a
        // number and its text mentions the log-in time. Other numeric keys are passed over.
        if (!isListed && ReadLong(key) && Preferences::GetText(key).find(kRoleTime) != std::string::npos) {
            ids.push_back(key);
        }
    }
    for (const std::string& id : ids) {
        try {
            const json record = json::parse(Preferences::GetText(id));
            // The right side of an assignment is evaluated first, so an unreadable date throws
            // before the map gets an entry for the role.
            m_roleList[Need(ReadLong(id))] = ReadDate(record.at(kRoleTime).get<std::string>());
        } catch (const std::exception& error) {
            LogError("init login time saved data error ,error is  ", error);
        }
    }
}

// Writes the whole state, not just what changed, and flushes once at the end.
void LocallySaveFile::Save() {
    m_isChanged = false;
    Preferences::Set("SystemData", Text(nlohmann::ordered_json{{"m_resvec", m_resvec}, {"m_seleteAcc", m_seleteAcc}}));
    // Old keys go before the records are written, so that an old bare name equal to a key set
    // below can't wipe out the new value. The exchange empties the list, and the next Save deletes
    // nothing again.
    for (const std::string& key : std::exchange(m_oldKeys, {})) Preferences::Delete(key);
    std::vector<std::string> names, ids;
    for (const auto& [name, account] : m_accList) {
        Preferences::Set(AccountKey(name), WriteAccount(account));
        names.push_back(Escaped(name));
    }
    Preferences::Set("accList", Join(names, ";"));
    Preferences::Set("m_resourceVersion", m_resourceVersion.empty() ? Define::ResourceVersion : m_resourceVersion);
    Preferences::Set("m_downloadResourceVersion", m_downloadResourceVersion);
    Preferences::Set("m_Version", m_Version.empty() ? Define::ClientVersion : m_Version);
    Preferences::Set("m_downloadFinishResourceList", Join(m_downloadFinishResourceList, "#"));
    Preferences::Set("m_bAgreement", ToText(m_bAgreement));
    for (const auto& [id, time] : m_roleList) {
        // Each role has its own key, and playerIDList below names them. Save doesn't remove keys
        // of roles that are gone; RemoveTime does that.
        Preferences::Set(ToText(id), json{{kRoleTime, DateText(time)}}.dump());
        ids.push_back(ToText(id));
    }
    // Outside the game there is no current player to note, so the time and the id of the last one
    // stay as they were stored.
    if (GSM::instance().IsIn(GameStateEnum::Game_Play)) {
        m_ClientTime = DateTime::Now();
        m_LastPlayerId = NetworkHelper::Targets().playerId;
        Preferences::Set("m_ClientTime", ToText(m_ClientTime.Ticks()));
        Preferences::Set("m_LastPlayerId", ToText(m_LastPlayerId));
    }
    Preferences::Set("playerIDList", Join(ids, ";"));
    Preferences::Flush();
}

void LocallySaveFile::SaveChanges() {
    if (m_isChanged) Save();
}

// For callers that want to change settings. Null when no account is chosen, where data() gives a
// constant stand-by record.
AccountData* LocallySaveFile::Current() {
    return m_accList.contains(m_seleteAcc) ? &m_accList.at(m_seleteAcc) : nullptr;
}

// Gives a record in every case. Without a chosen account it is one shared constant, built at the
// first call: switches off, numbers 0, texts empty, but both volumes 1 so that the log-in can be
// heard.
const AccountData& LocallySaveFile::data() const {
    static const AccountData none = [] {
        AccountData off;
        for (const Field& field : kFields) {
            std::visit([&](auto member) { off.*member = {}; }, field.member);
        }
        off.m_sfxVolume = off.m_soundVolume = 1;
        return off;
    }();
    const auto found = m_accList.find(m_seleteAcc);
    return found == m_accList.end() ? none : found->second;
}

// How smooth the world's edges are; the best setting takes what the machine can.
static void SmoothBy(const AccountData& account) {
    // Levels up to 2 are passed on unchanged and higher ones become 0: level 1 gives 1, level 3
    // gives 0.
    Picture::SetSamples(account.m_qualityLevel > 2 ? 0 : account.m_qualityLevel);
}

// What an account has set, wherever the account comes from.
void LocallySaveFile::Apply(const AccountData& account) {
    SmoothBy(account);
    Helpers::SetVol();
}

// What others draw changes with some of the settings.
void LocallySaveFile::Told(const void* field) {
    // The field is recognised by its address, so the caller must pass a pointer into the chosen
    // account's own record. A pointer into a copy matches nothing, and nobody is told.
    const AccountData& now = instance().data();
    if (field == &now.m_bShowTitle) Raise(SettingBroadcast::SetHeadBindTitle, now.m_bShowTitle);
    if (field == &now.m_bShowBind) Raise(SettingBroadcast::BindShowHide, now.m_bShowBind);
    if (field == &now.m_bShowPetBind) Raise(SettingBroadcast::PetBindShowHide, now.m_bShowPetBind);
    if (field == &now.m_bShowWing) PlayerManager::instance().PlayerOnChangeWingShow(now.m_bShowWing);
    if (field == &now.m_qualityLevel) SmoothBy(now);
}

// Chooses the account and creates it if it is missing. Neither is stored until the next Save, and
// m_isChanged isn't set here.
AccountData& LocallySaveFile::GetAcc(const std::string& acc) {
    m_seleteAcc = acc;
    // Has to be asked before the next line, since the brackets insert a missing account.
    const bool isNew = !m_accList.contains(acc);
    AccountData& account = m_accList[acc];
    // A new account gets the flag set; a known one keeps its value.
    account.m_bRecShowSettingPush = account.m_bRecShowSettingPush || isNew;
    Apply(account);
    return account;
}

// Saves at once and doesn't wait for the step of each second, so a new log-in survives a sudden
// end.
void LocallySaveFile::SetLoginData(const std::string& acc, const std::string& passwordSign) {
    AccountData& account = GetAcc(acc);
    account.m_account = acc;
    account.m_passwordSign = passwordSign;
    Save();
}

std::vector<std::string> LocallySaveFile::GetNameList() const {
    std::vector<std::string> names;
    for (const auto& [name, account] : m_accList) names.push_back(name);
    return names;
}

// Save doesn't write this key, so it is stored and flushed here.
void LocallySaveFile::SetLastLoginUrl(const std::string& url) {
    m_LastLoginUrl = url;
    Preferences::Set("m_LastLoginUrl", url);
    Preferences::Flush();
}

// Tells whether a log-in without questions can be tried: it needs a remembered server, the
// agreement, and either the SDK's log-in or a stored name with its sign.
bool LocallySaveFile::AutoLogin() const {
    const auto parts = Split(m_LastLoginUrl, ':');
    // Accepts exactly one colon, a number after it, and digits and dots before it. A host name
    // with letters or a text without a port gives false.
    const bool hasServer = parts.size() == 2 && ReadInt(parts[1]) && !parts[0].empty() &&
                           parts[0].find_first_not_of("0123456789.") == std::string::npos;
    if (!hasServer || !m_bAgreement) return false;
    if (XSDKManager::UseSdk()) return XSDKManager::instance().IsLogin();
    return !data().m_account.empty() && !data().m_passwordSign.empty();
}

void LocallySaveFile::SetTime(int64_t playerID, DateTime time) {
    m_roleList[playerID] = time;
    m_isChanged = true;
}
// The role's own key is deleted here because Save only writes. If it stayed, LoadRoles would find
// it by its number and bring the role back.
void LocallySaveFile::RemoveTime(int64_t playerID) {
    m_roleList.erase(playerID);
    Preferences::Delete(ToText(playerID));
    m_isChanged = true;
}
// An unknown role gives a default DateTime and adds no entry.
DateTime LocallySaveFile::GetTime(int64_t playerID) const {
    const auto found = m_roleList.find(playerID);
    return found == m_roleList.end() ? DateTime() : found->second;
}

#pragma once
#include "framework/core/singletons.h"
#include "framework/time/date_time.h"

// One remembered account with its settings. The password itself is never kept, only the sign that logs it in.
struct AccountData {
    bool m_sfxOnOff = true, m_soundOnOff = true;
    float m_sfxVolume = 1, m_soundVolume = 1;
    std::string m_account, m_passwordSign;
    int32_t m_qualityLevel = 4;    // of the graphics
    int32_t m_screenNumLevel = 4;  // how many players are drawn
    int64_t m_hpDrugId = 0, m_mpDrugId = 0;
    bool m_pushOnOff = true;
    bool m_bShowWing = true;
    bool m_drugPick = true, m_propPick = true, m_moneyPick = true, m_otherPick = true;  // what is picked up by itself
    bool m_equWhitePick = true, m_equGreenPick = true, m_equBluePick = true, m_equPurplePick = true,
         m_equGoldPick = true;
    bool m_AutoBuyMedicine = true, m_SPAutoBuyMedicine = false;
    bool m_bShowTitle = true, m_bShowBind = true, m_bShowPetBind = true;  // over other players and pets
    // Equipment of these use levels is taken apart by itself.
    bool m_b0to40Resolution = false, m_b50Resolution = false, m_b60Resolution = false, m_b70Resolution = false,
         m_b80Resolution = false;
    bool m_bRecShowSettingPush = false;
};

// What the client remembers on this machine: settings, accounts, when each role played last. Everything works on the
// object in memory; Save writes it all, and within a second each change of a setting or a role's time does.
class LocallySaveFile : public SingleInstance<LocallySaveFile> {
public:
    // A store of another client version is cleared first. What can't be read is left out with a log line.
    void Load();
    void Save();
    void SaveChanges();

    // The current account's settings. Without one they read as switched off, at full volume, and setting does nothing.
    const AccountData& data() const;
    template <class T>
    void Set(T AccountData::*field, const std::type_identity_t<T>& value) {
        if (AccountData* current = Current()) current->*field = value;
        m_isChanged = true;
        Told(&(data().*field));
    }
    // Makes this the current account; a new one where it is not known.
    AccountData& GetAcc(const std::string& acc);
    void SetLoginData(const std::string& acc, const std::string& passwordSign);  // the same, and saves
    std::vector<std::string> GetNameList() const;

    // The address, "127.0.0.1:20011", of the log-in server that let the player in last; kept at once.
    const std::string& LastLoginUrl() const { return m_LastLoginUrl; }
    void SetLastLoginUrl(const std::string& url);
    // The client may log in by itself: the terms are accepted, there is a server, and an account with its sign or one
    // that the channel verified.
    bool AutoLogin() const;

    // The last play of the role; the smallest date for one that never played here.
    DateTime GetTime(int64_t playerID) const;
    void SetTime(int64_t playerID, DateTime time);
    void RemoveTime(int64_t playerID);

    // Of the last play.
    DateTime ClientTime() const { return m_ClientTime; }
    int64_t LastPlayerId() const { return m_LastPlayerId; }

    std::string m_Version, m_resourceVersion, m_downloadResourceVersion;
    std::vector<std::string> m_downloadFinishResourceList;
    bool m_bAgreement = true;  // to the terms of use

    static std::string PasswordSign(std::string_view password);  // as the log-in server takes it

private:
    AccountData* Current();
    void LoadAccounts();
    void LoadRoles();
    static void Told(const void* field);
    static void Apply(const AccountData& account);

    OrderedMap<std::string, AccountData> m_accList;
    std::string m_seleteAcc;
    int32_t m_resvec = 0;
    bool m_isChanged = false;
    OrderedMap<int64_t, DateTime> m_roleList;
    DateTime m_ClientTime;
    int64_t m_LastPlayerId = 0;
    std::string m_LastLoginUrl;
    std::vector<std::string> m_oldKeys;  // of accounts that are written elsewhere now
};

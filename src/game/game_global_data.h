#pragma once
#include <array>

#include "framework/core/singletons.h"

class CopyData;
class MapData;
class MessageCharacterController;
class PlayerData;
struct SettingData;
class UserData;

// How many other players are shown.
enum class SettingTogType : int32_t { Low = 1, Mid = 2, High = 4, Open = 5, Close = 6 };

// The records of the running session. Log-out replaces all five: ask for them each time, never keep one.
class GameGlobalData : public SingleInstance<GameGlobalData> {
public:
    GameGlobalData();

    UserData& userData() const { return *m_userData; }
    MapData& mapData() const { return *m_mapData; }
    PlayerData& playerData() const { return *m_playerData; }
    void ForgetPlayer();  // the next role wears nothing of the last one
    SettingData& settingData() const { return *m_settingData; }
    CopyData& copyData() const { return *m_copyData; }

    Ref<MessageCharacterController> m_seleteChatacter;  // the selected target
    void Select(MessageCharacterController* unit);      // null for none; the panels hear of it
    bool CheckSelectChar = false;                       // auto-battle has to look at the target again
    bool BStrongRelive = false;
    bool CreatePlayer = false;  // the role that enters was just made
    bool m_isShowPlayerMesh = true;
    bool IsOpenWareHouse = false;
    int32_t m_loginDays = 0;
    std::array<int32_t, 3> m_expballUseCount{};
    static std::string s_deviceType;

    SettingTogType ShowPlayerType() const { return m_showPlayerLevel; }
    void SetShowPlayerType(SettingTogType type);
    int32_t NeedShowNumber() const;

protected:
    void OnInit() override;

private:
    std::shared_ptr<UserData> m_userData;
    std::shared_ptr<PlayerData> m_playerData;
    std::shared_ptr<MapData> m_mapData;
    std::shared_ptr<SettingData> m_settingData;
    std::shared_ptr<CopyData> m_copyData;
    SettingTogType m_showPlayerLevel = SettingTogType::High;
};

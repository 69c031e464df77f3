#pragma once
#include "framework/core/debug_helper.h"
#include "framework/core/singletons.h"

class Game;

// Which log-in server the client starts with.
enum class EServerIp : int32_t { ReleaseAndPublish, SpecifiedIp, Out, LanOne, LanTwo };

// The root object: it outlives every scene, holds what the client was started with and drives the game.
class GameMain : public SceneSingleInstanceDontDestroy<GameMain> {
public:
    static constexpr const char* kName = "GameMain";
    static constexpr int32_t kOrder = -1000;  // the game steps before the units

    // Puts up the first scene: the interface's root and this object. The game itself starts in the next frame, so the
    // settings can still be changed.
    static GameMain& Start();

    // From data/settings.json.
    EServerIp ServerIP = EServerIp::SpecifiedIp;
    std::string m_loginIp;
    int32_t m_loginPort = 20011;
    bool m_isCheckVersion = false;
    std::string CrashReportAppId;
    int32_t BigChannelID = 0;  // above 0 in place of the channel SDK's own
    bool ShowLog = false, ShowWarn = false, ShowError = true;
    DebugLevel FileLogLevel = DebugLevel::Error;
    static inline std::string loginTexture;  // a picture in place of the scene behind the log-in

    void Created() override;
    void Started() override;
    void Frame() override;
    void FixedStep() override;
    void Paused(bool paused) override;
    void Focused(bool focused) override;
    void Quitting() override;

private:
    void GameLogout();
    void ChooseServer() const;

    std::shared_ptr<Game> m_game;
};

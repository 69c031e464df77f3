#pragma once
#include "framework/core/singletons.h"

// Keeps the link to the game server honest: sends the heart beats and watches for their answers. It also runs what the
// links hand to the main thread.
class NetworkCheck : public SceneSingleInstanceDontDestroy<NetworkCheck> {
public:
    static constexpr const char* kName = "NetworkCheck";

    // A beat every 10 seconds, the first almost at once.
    void StartSendHearttime();
    void EndSendHearttime();
    void SendHeartBast();  // one beat now, counted as unanswered

    // The watch over the answers; it is off while the game is in the background.
    void OpenHeartbeat();
    void CloseHeartbeat();
    bool isOpenHeartBeat() const { return m_isOpenHeartbeat; }
    void ReceiveHeartbeat();
    // Milliseconds there and back, kUnanswered after a lost beat; none before this link's first answer.
    static constexpr int32_t kUnanswered = INT32_MAX;
    std::optional<int32_t> Delay() const { return m_delay; }
    void Clear();  // forgets what it waits for

    void InternetReachability() const;  // tells the player when there is no network at all

    void Created() override;
    void Frame() override;

private:
    void OverTime();
    void LoggedOut();

    std::optional<int32_t> m_delay;
    int64_t m_sentAt = 0;  // microseconds, of the beat that waits for its answer; 0 for none
    bool m_isOpenHeartbeat = false;
    int32_t m_currentCount = 0;  // beats without an answer
};

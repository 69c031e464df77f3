#pragma once
#include "features/open_server/open_server_page.h"
#include "framework/core/singletons.h"

namespace ProtoNetWorkMessage {
class gs2c_openserver_activity;
}

// A goal of the competitions in a server's first days. There are prizes for so many players.
struct ServerCompetition {
    enum State : int32_t { Open, Can, Taken, Gone };
    int32_t id = 0, prizesLeft = 0, state = Open, number = 0;  // the number stands first in the text
    OpenServerActivity_Type type{};
    int32_t start = 0, end = 0;               // Unix seconds
    std::string condition, pattern, rewards;  // as the server writes them

    bool IsRunning() const;
    std::string Text() const;
};

// Who comes how far first: eight kinds of progress, each for some days.
class ServerCompletitionManager : public SingleInstance<ServerCompletitionManager> {
public:
    using Entries = std::vector<const ServerCompetition*>;

    static void RequestOpenServerData();  // and whatever else the window shows
    void InitData(const ProtoNetWorkMessage::gs2c_openserver_activity& message);

    bool GetActivityIsOpen() const;
    Entries GetDataList(OpenServerActivity_Type type) const;  // what runs now, in the order of their days
    std::vector<OpenServerButton> Buttons() const;            // of the kinds that do
    bool CanClaim(OpenServerActivity_Type type) const;
    static std::string Progress(OpenServerActivity_Type type);  // how far the player is; empty for medals

    void Claim(int32_t id);
    void HasAnswered(bool isDone);  // of the oldest claim

private:
    std::vector<ServerCompetition> m_entries;
    int32_t m_start = 0, m_end = 0;
};

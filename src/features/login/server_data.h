#pragma once
#include "framework/core/singletons.h"

// A game server behind the log-in server, with the account's role on it.
struct ServerData {
    int32_t id = 0;
    std::string name;
    int32_t state = 0;  // 10 crowded, 100 and 1000 closed
    std::string description;
    bool isExist = false;
    int32_t career = 0, sex = 0, level = 0;  // of the role; level 0: there is none
    std::string playerName;
    bool isNew = false;
    std::string areaName;
};

// The game servers as the log-in server listed them last.
class ServerDataManager : public SingleInstance<ServerDataManager> {
public:
    using Server = std::shared_ptr<const ServerData>;
    using Servers = std::vector<Server>;

    void Init(const std::vector<ServerData>& list, int32_t lastServer);

    // By area, in the order of the list; the highest id first in each. Then those with a role, and the new ones.
    const OrderedMap<std::string, Servers>& servers() const { return m_servers; }
    const Servers& yetRoleServers() const { return m_yetRoleServers; }
    const Servers& NewServerList() const { return m_NewServerList; }

    // The one to enter: the last one played on, else a new one, else none until the player chooses.
    const Server& choiceServer() const { return m_choiceServer; }
    void SetChoiceServer(Server server) { m_choiceServer = std::move(server); }
    const Server& LastServer() const { return m_LastServer; }

    // Lets this account into the chosen server, once; from the log-in server. Empty: it did not.
    std::string entrySign;

private:
    OrderedMap<std::string, Servers> m_servers;
    Servers m_yetRoleServers, m_NewServerList;
    Server m_choiceServer, m_LastServer;
};

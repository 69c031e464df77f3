/*
 * Sorts the log-in server's list into areas, servers with a role and new ones, which share one
 * record per server, and picks the server that is offered first.
 */
#include "features/login/server_data.h"

void ServerDataManager::Init(const std::vector<ServerData>& list, int32_t lastServer) {
    m_servers.clear();
    m_yetRoleServers.clear();
    m_NewServerList.clear();
    Server last, fresh;
    for (const ServerData& data : list) {
        const auto server = std::make_shared<const ServerData>(data);
        m_servers[data.areaName].push_back(server);
        if (data.isNew) m_NewServerList.push_back(server);
        if (data.level > 0) m_yetRoleServers.push_back(server);
        if (data.id == lastServer && !last) last = server;
        if (data.isNew && !fresh) fresh = server;
    }
    // Ids descend, so 3, 7, 5 becomes 7, 5, 3; m_NewServerList isn't sorted and keeps the order of
    // the list.
    const auto later = [](const Server& a, const Server& b) { return a->id > b->id; };
    for (auto area = m_servers.begin(); area != m_servers.end(); ++area) {
        std::stable_sort(area.value().begin(), area.value().end(), later);
    }
    std::stable_sort(m_yetRoleServers.begin(), m_yetRoleServers.end(), later);
    m_LastServer = m_choiceServer = last ? last : fresh;
}

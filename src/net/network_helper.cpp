#include "net/network_helper.h"

#include "net/action_list.h"
#include "net/servers.h"

void NetworkHelper::GameServiceConnection(const std::string& ip, int32_t port) {
    MapServer::instance().ConnectionServer(ip, port);
}

void NetworkHelper::LoginServiceConnectionSuccessful() { ActionList::instance().ExeLoginServer(); }
void NetworkHelper::LoginServiceConnectionFailed() {}
void NetworkHelper::LoginServiceException() { LoginServiceConnectionFailed(); }
void NetworkHelper::GameServiceConnectionSuccessful() { ActionList::instance().ExeGameServer(); }
void NetworkHelper::GameServiceConnectionFailed() {}
void NetworkHelper::NetworkException() {}

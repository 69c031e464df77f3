#pragma once
#include "features/updates/resource_offer.h"
#include "game/init_state.h"
#include "platform/device/http.h"

// Asks where the log-in server is, and whether this client is still current.
class CheckVersion : public InitState {
public:
    void Enter(InitStatesData& data) override;
    void Update(InitStatesData& data) override;

private:
    void TakeAddress(HttpReply reply);
    void TakeVersion(HttpReply reply);

    bool m_bSuc = false;
    std::string m_url;  // of a newer package, once the player wants it
};

// Asks whether newer resources lie on the servers.
class CheckResourceVersion : public InitState {
public:
    void Enter(InitStatesData& data) override;
    void Update(InitStatesData& data) override;

private:
    void TakeOffer(HttpReply reply);

    bool m_bSuc = false;
    std::optional<ResourceOffer> m_offer;
};

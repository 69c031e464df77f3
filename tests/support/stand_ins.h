#pragma once
#include "support/road.h"
#include "support/web_server.h"

// What lies around ./run's client, as far as data/settings.json asks for it on this machine: a phone's host whose
// channel has the accounts, the servers that check these and know the log-in server, and an update with a new text and
// a new figure.
class StandIns {
public:
    explicit StandIns(const PracticeServer& practice);  // before the client starts
    ~StandIns();

    // The road into the game through all that, for a client that plays by itself.
    static std::vector<Road::Stage> Stages();

private:
    void OfferUpdate();

    WebServer m_web;
};

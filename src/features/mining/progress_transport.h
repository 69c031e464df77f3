#pragma once
#include "framework/core/singletons.h"
#include "net/pending_requests.h"

class NPCTransport;

// The ride from a transport point: asked for, then a few seconds in which the player must stand still.
class ProgressTransport : public SingleInstance<ProgressTransport> {
public:
    ProgressTransport();

    void Pre(NPCTransport& point);  // only one at a time
    void BeginProgress(float seconds);
    void LoseLink() { m_isRiding = false; }

private:
    void Stop();
    bool IsInterrupted();
    void Complete();
    void Interrupt();

    Ref<NPCTransport> npc;  // with its map it goes, and whatever was going on there
    bool m_isRiding = false;
    PendingRequests<bool> m_asked;
    int32_t m_life = 0;  // whoever is hit stays
};

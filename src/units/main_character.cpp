#include "units/main_character.h"

#include "net/servers.h"
#include "proto/character.pb.h"

bool MainCharacter::IsDead() {
    const MainCharacter* self = instance();
    return self && self->m_isDead;
}

void MainCharacter::RequestRecoverLife(RecoverType type) {
    ProtoNetWorkMessage::c2gs_recover_life request;
    request.set_recover_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
}

/*
 * Fills the widgets that show another player from his FriendData, either as a row in a list or as
 * a full figure. Both go through LookOf and CareerAndLevel, so a player looks and reads the same
 * in both.
 */
#include "features/friends/player_face.h"

#include "features/friends/friend_manager.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/sprite.h"
#include "units/player_model.h"

SCRIPT(PlayerFace, (m_head, m_name, m_level, m_fighting), ())
SCRIPT(ChosenPlayer, (m_person, m_nobody, m_figure, m_name, m_level), ())

namespace {
PlayerLook LookOf(const FriendData& player) { return PlayerLook::Of(player.m_friendId, player.m_career, player.m_sex); }
std::string CareerAndLevel(const FriendData& player) {
    return Helpers::GetTransmigrationLevel(player.m_level, true) + "  " + Helpers::GetOccupationString(player.m_career);
}
}  // namespace

void PlayerFace::Show(const FriendData& player) {
    m_head->SetSprite(Helpers::GetCareer(player.m_career, LookOf(player).m_sex));
    // Somebody offline keeps his place in the list, but his head is faded to 0.4.
    m_head->SetAlpha(player.IsOnline() ? 1 : 0.4f);
    m_name->SetText(Literal(player.m_name));
    m_level->SetText(CareerAndLevel(player));
    m_fighting->SetText(ToText(player.m_fighting));
}

// With null only the two objects are switched. Name, level and figure keep their former content,
// hidden until the next player is shown.
void ChosenPlayer::Show(const FriendData* player) {
    m_person->SetActive(player != nullptr);
    m_nobody->SetActive(!player);
    if (!player) return;
    m_name->SetText(Literal(player->m_name));
    m_level->SetText(CareerAndLevel(*player));
    m_figure->SetEquipment(LookOf(*player));
}

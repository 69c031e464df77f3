#include "features/camps/camp_manager.h"
#include "net/processers.h"
#include "player/player_watch.h"
#include "proto/character.pb.h"

using namespace ProtoNetWorkMessage;

namespace {
CampManager& Camp() { return CampManager::instance(); }

const MessageWatch s_entered{{GameCode::cmd_gs2c_player_property, [](const gs2c_player_property& message) {
                                  Camp().m_campID = message.camp_id();  // the rank's row depends on it
                                  Camp().SetMilitary(message.military_rank());
                                  Camp().m_feats = message.feats();
                              }}};
const PlayerWatch s_camp{Property_Type::CampID, [](int64_t camp) {
                             Camp().m_campID = static_cast<int32_t>(camp);
                             Camp().SetMilitary(Camp().m_level);
                         }};
const PlayerWatch s_feats{Property_Type::Feats, [](int64_t feats) { Camp().m_feats = static_cast<int32_t>(feats); }};
const PlayerWatch s_rank{Property_Type::MilitaryRank,
                         [](int64_t rank) { Camp().SetMilitary(static_cast<int32_t>(rank)); }};
}  // namespace

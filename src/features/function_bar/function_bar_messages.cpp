#include "features/function_bar/bottom_button.h"
#include "net/processers.h"
#include "proto/character.pb.h"

using namespace ProtoNetWorkMessage;

// The loading screen comes next, and hides how long it takes.
static const MessageWatch s_entered{
    {GameCode::cmd_gs2c_player_property, [](const gs2c_player_property&) { BottomButton::PrepareWindows(); }}};

/*
 * Sends two requests for the player's unit: to live again, and to lower its PK value for money.
 * Created reads the price of one point from the constants; RequestReducePKValue multiplies it and
 * asks the player before sending. A request to revive stays pending in s_revival until the
 * server's answer reaches kRevived.
 */
#include "units/main_character.h"

#include "config/codes.h"
#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/processers.h"
#include "net/servers.h"
#include "player/money.h"
#include "proto/character.pb.h"
#include "ui/ui_helper.h"

using namespace ProtoNetWorkMessage;

namespace {
constexpr int32_t kPriceText = 306100010;

PendingRequests<bool> s_revival;
const MessageWatch kRevived{{GameCode::cmd_gs2c_recover_life, [](const gs2c_recover_life&) { s_revival.Answered(); }}};
}  // namespace

void MainCharacter::Created() {
    SceneSingleInstanceNoCreate::Created();
    m_control = Object().Get<MainCharacterController>();
    const auto cost = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::PKValueCost, ',');
    // Without both numbers the cost stays 0, and RequestReducePKValue then does nothing.
    if (!cost || cost->size() < 2) return;
    mPKValueCurrency = static_cast<Currency_Type>((*cost)[0]);
    mPKValueCost = (*cost)[1];
}

bool MainCharacter::IsDead() {
    const MainCharacter* self = instance();
    return self && self->m_control && self->m_control->m_dead;
}

bool MainCharacter::RequestRecoverLife(RecoverType type) {
    if (!s_revival.AskOnce(true)) return false;
    c2gs_recover_life request;
    request.set_recover_type(static_cast<int32_t>(type));
    MapServer::instance().Send(request);
    return true;
}

void MainCharacter::RequestReducePKValue() {
    if (!m_control || mPKValueCurrency == Currency_Type::None || mPKValueCost == 0) return;
    const int32_t price = mPKValueCost * m_control->Info()->m_pkValue;
    if (!Money::CanPay(mPKValueCurrency, price)) return;
    UIHelper::Ask(Helpers::Language(kPriceText, price, Helpers::GetNameWithCurrencyType(mPKValueCurrency)), [price] {
        // The unit may have been replaced while the question was open, so it is looked up again
        // and only the price is captured. At 10 a point, 3 points were offered for 30; a fourth
        // makes 40, more than he agreed to, and he is asked anew.
        MainCharacter* self = instance();
        if (!self || !self->m_control) return;
        const bool hasKilled = self->mPKValueCost * self->m_control->Info()->m_pkValue > price;  // meanwhile
        if (hasKilled) return self->RequestReducePKValue();
        SendOnce(c2gs_reduce_pk_value(), {GameCode::cmd_gs2c_reduce_pk_value});
    });
}

#include "units/main_character.h"

#include "config/codes.h"
#include "config/settings.h"
#include "framework/helpers/helpers.h"
#include "net/pending_requests.h"
#include "net/servers.h"
#include "player/money.h"
#include "proto/character.pb.h"
#include "ui/ui_helper.h"

namespace {
constexpr int32_t kPriceText = 306100010;

}  // namespace

void MainCharacter::Created() {
    SceneSingleInstanceNoCreate::Created();
    m_control = Object().Get<MainCharacterController>();
    const auto cost = ConstDefineDefManager::instance().GetConstIntList(ConstDefine::PKValueCost, ',');
    if (!cost || cost->size() < 2) return;
    mPKValueCurrency = static_cast<Currency_Type>((*cost)[0]);
    mPKValueCost = (*cost)[1];
}

bool MainCharacter::IsDead() {
    const MainCharacter* self = instance();
    return self && self->m_control && self->m_control->m_dead;
}

void MainCharacter::RequestRecoverLife(RecoverType type) {
    ProtoNetWorkMessage::c2gs_recover_life request;
    request.set_recover_type(static_cast<int32_t>(type));
    SendOnce(request, {GameCode::cmd_gs2c_recover_life});
}

void MainCharacter::RequestReducePKValue() {
    if (!m_control || mPKValueCurrency == Currency_Type::None || mPKValueCost == 0) return;
    const int32_t price = mPKValueCost * m_control->Info()->m_pkValue;
    if (!Money::CanPay(mPKValueCurrency, price)) return;
    UIHelper::ShowHintOkCancal(
        Helpers::Language(kPriceText, price, Helpers::GetNameWithCurrencyType(mPKValueCurrency)),
        [] { UICommonHint::Close(); },
        [] {
            UICommonHint::Close();
            SendOnce(ProtoNetWorkMessage::c2gs_reduce_pk_value(), {GameCode::cmd_gs2c_reduce_pk_value});
        });
}

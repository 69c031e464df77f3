#include "ui/ui_helper.h"

#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kOk = 70001, kCancel = 70002;
constexpr const char* kRed = "[ff0000]";
constexpr const char* kGreen = "[09E127]";

UICommonHint& Dialog() { return *UIManager::instance().OpenUI<UICommonHint>(); }

// "3/5" in red or green.
std::string Compared(const std::string& first, const std::string& second, bool isEnough) {
    return (isEnough ? kGreen : kRed) + first + "/" + second + "[-]";
}
}  // namespace

// ---- Money

std::string UIHelper::MoneyTransform(int32_t money, bool isNeedTransform) {
    return isNeedTransform ? TableHelper::GetNumberString(money) : ToText(money);
}
// ---- Have and need

std::string UIHelper::GetEnoughMoney(int32_t showMoney, int32_t haveMoney) {
    return Compared(TableHelper::GetNumberString(showMoney), TableHelper::GetNumberString(haveMoney),
                    haveMoney >= showMoney);
}
std::string UIHelper::GetCost(int32_t have, int32_t cost) { return Compared(ToText(have), ToText(cost), have >= cost); }

// ---- Dialogs

void UIHelper::ShowHintOnlyOK(const std::string& str) {
    Dialog().SetHint(HintType::Notice, str, GetOkWord(), &UICommonHint::Close);
}
void UIHelper::ShowHintOkCancal(const std::string& text, UICommonHint::Action cancal, UICommonHint::Action ok) {
    Dialog().SetHint(HintType::Question, text, GetCancalWord(), std::move(cancal), GetOkWord(), std::move(ok));
}
void UIHelper::ShowNoBindGold() { ShowHintOnlyOK(Helpers::Language(70137)); }
void UIHelper::ShowNoCoin() { ShowHintOnlyOK(Helpers::Language(70052)); }
void UIHelper::ShowNoLeagueDevote() { ShowHintOnlyOK(Helpers::Language(100001009)); }

void UIHelper::ShowNoGold(int32_t languageId) {
    Dialog().SetHint(HintType::Question, Helpers::Language(languageId), GetCancalWord(), &UICommonHint::Close,
                     Helpers::Language(100032), [] {
                         UICommonHint::Close();
                         UIManager::instance().CloseAllUI();
                         OpenRechargeWnd();
                     });
}

void UIHelper::OpenRechargeWnd() { OpenRechargeWnd(std::string()); }
void UIHelper::OpenRechargeWnd(const std::string& comesBack) {
    IUIPanel* window = UIManager::instance().OpenUI("UIVipPrepaid");
    if (!window) return;
    window->SetCommand("Prepaid");
    if (!comesBack.empty()) UIManager::instance().PushRelevan("UIVipPrepaid", comesBack);
}

// ---- Words

std::string UIHelper::GetOkWord() { return Helpers::Language(kOk); }
std::string UIHelper::GetCancalWord() { return Helpers::Language(kCancel); }

std::string UIHelper::GetServerState(int32_t state, bool isNew) {
    if (state == 100 || state == 1000) return "[cccccc]" + Helpers::Language(5500012) + "[-]";
    if (isNew) return "[00ff00]" + Helpers::Language(5500010) + "[-]";
    if (state == 10) return kRed + Helpers::Language(5500011) + "[-]";
    return "";
}

std::string UIHelper::ChangeTime(int64_t time, bool isMS) {
    if (isMS) time /= 1000;
    const std::string text = Format("{0}小时{1}分{2}秒", time / 3600 % 24, time / 60 % 60, time % 60);
    return time / 86400 != 0 ? Format("{0}天", time / 86400) + text : text;
}

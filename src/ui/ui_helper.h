#pragma once
#include <string>

#include "ui/ui_common_hint.h"

// What panels of every feature share: amounts and times as texts, and the usual dialogs.
class UIHelper {
public:
    // As text; transformed, large amounts read "23.45万".
    static std::string MoneyTransform(int32_t money, bool isNeedTransform);
    // Cost and what there is, red where that is too little.
    static std::string GetEnoughMoney(int32_t showMoney, int32_t haveMoney);
    static std::string GetCost(int32_t have, int32_t cost);  // the other way round

    // Dialogs about what is missing.
    static void ShowNoGold(int32_t languageId = 100016);
    static void ShowNoBindGold();
    static void ShowNoCoin();
    static void ShowNoLeagueDevote();
    // A notice, and a question whose actions close the dialog themselves.
    static void ShowHintOnlyOK(const std::string& str);
    static void ShowHintOkCancal(const std::string& text, UICommonHint::Action cancal, UICommonHint::Action ok);

    static void OpenRechargeWnd();
    // With isPushRelevan the panel U comes back when the window closes.
    template <class U>
    static void OpenRechargeWnd(bool isPushRelevan) {
        OpenRechargeWnd(isPushRelevan ? PanelName<U>() : "");
    }

    static std::string GetOkWord();
    static std::string GetCancalWord();

    static std::string GetServerState(int32_t state, bool isNew);  // of the server list
    static std::string ChangeTime(int64_t time, bool isMS);        // "1天1小时1分1秒"

private:
    static void OpenRechargeWnd(const std::string& comesBack);
};

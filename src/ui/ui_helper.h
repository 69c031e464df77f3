#pragma once
#include <string>

#include "ui/ui_common_hint.h"

class InputField;

// What panels of every feature share: amounts and times as texts, and the usual dialogs.
class UIHelper {
public:
    // What the player has.
    static int32_t GetGold();
    static int32_t GetBindGold();
    static int32_t GetBindCoin();
    static int32_t GetItemNumber(int32_t id);
    // As text; transformed, large amounts read "23.45万".
    static std::string GetGold(bool isNeedTransform);
    static std::string GetBindGold(bool isNeedTransform);
    static std::string GetCoin(bool isNeedTransform);
    static std::string GetBindCoin(bool isNeedTransform);
    static std::string GetLeagueDevote(bool isNeedTransform);
    static std::string MoneyTransform(int64_t money, bool isNeedTransform);

    // Cost and what there is, red where that is too little.
    static std::string GetEnoughMoney(int32_t showMoney, int32_t haveMoney);
    static std::string GetEnoughGold(int32_t money);
    static std::string GetEnoughBindGold(int32_t money);
    static std::string GetEnoughCoin(int32_t money);         // bound ones pay
    static std::string GetCost(int32_t have, int32_t cost);  // the other way round
    static std::string GetItem(int32_t id, int32_t num);     // with the item's name: "铁矿X3/5"

    // Dialogs about what is missing.
    static void ShowNoGold(int32_t languageId = 100016);
    static void ShowNoBindGold();
    static void ShowNoCoin();
    static void ShowNoLeagueDevote();
    // A notice, and a question whose actions close the dialog themselves.
    static void ShowHintOnlyOK(const std::string& str);
    static void ShowHintOkCancal(const std::string& text, UICommonHint::Action cancal, UICommonHint::Action ok);
    static void Ask(const std::string& text, UICommonHint::Action yes);  // closes itself
    // Also before the texts load. Where there is another way, a third answer of that name leads back to it.
    static void ShowQuitOrRetry(const std::string& text, UICommonHint::Action retry, const std::string& back = "");

    static void ShowGoVip();  // where a higher VIP level would help

    // Offers to buy what is missing; with tips the player is asked first, and may look at the item.
    static void QuickToBuy(int32_t itemId, const std::string& question, int32_t needNum, int32_t haveNum, bool tips);
    static void QuickToBuy(int32_t itemId, int32_t needNum, int32_t haveNum = 0);

    static void OpenRechargeWnd();
    static void OfferRecharge();  // first with the gifts for it

    static std::string GetOkWord();
    static std::string GetCancalWord();

    static void KeepNameShort(InputField& input);  // of a player: no blanks, and not more than a name may have

    static std::string GetServerState(int32_t state, bool isNew);  // of the server list
    static std::string ChangeTime(int64_t time, bool isMS);        // "1天1小时1分1秒"
};

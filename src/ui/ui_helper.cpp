/*
 * Writes amounts, times and server states as texts and puts the usual questions and notices to the
 * player. It keeps no state of its own: amounts are read from the player data at each call, and
 * dialogs go through Dialog() to the one UICommonHint. Actions given to SetHint run later, when a
 * button is touched, so they capture what they need by value. Purchases end in
 * QuickBuyController::Request, recharging in UIManager::OpenInstead.
 */
#include "ui/ui_helper.h"

#include "features/item_card/goods_tips.h"
#include "features/mall/quick_buy.h"
#include "features/recharge/first_pay_manager.h"
#include "features/vip/vip_pay_manager.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "framework/helpers/table_helper.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/markup.h"
#include "player/player_data.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kOk = 70001, kCancel = 70002;

// Opens the dialog as well as returning it, so each caller has to follow with SetHint.
UICommonHint& Dialog() { return *UIManager::instance().OpenUI<UICommonHint>(); }

// "3/5" in red or green.
std::string Compared(const std::string& first, const std::string& second, bool isEnough) {
    // "[-]" ends the colour, so text appended by the caller is not tinted.
    return (isEnough ? Helpers::ColorGreen : Helpers::ColorRed) + first + "/" + second + "[-]";
}
}  // namespace

// ---- Money

int32_t UIHelper::GetGold() { return Helpers::playerData().m_gold; }
int32_t UIHelper::GetBindGold() { return Helpers::playerData().m_bindGold; }
int32_t UIHelper::GetBindCoin() { return Helpers::playerData().m_bindCoin; }
int32_t UIHelper::GetItemNumber(int32_t id) { return Helpers::GetPileNumber(id); }

std::string UIHelper::GetGold(bool isNeedTransform) { return MoneyTransform(GetGold(), isNeedTransform); }
std::string UIHelper::GetBindGold(bool isNeedTransform) { return MoneyTransform(GetBindGold(), isNeedTransform); }
std::string UIHelper::GetCoin(bool isNeedTransform) {
    return MoneyTransform(Helpers::playerData().m_coin, isNeedTransform);
}
std::string UIHelper::GetBindCoin(bool isNeedTransform) { return MoneyTransform(GetBindCoin(), isNeedTransform); }
std::string UIHelper::GetLeagueDevote(bool isNeedTransform) {
    return MoneyTransform(PlayerData::m_league_devote(), isNeedTransform);
}
std::string UIHelper::MoneyTransform(int64_t money, bool isNeedTransform) {
    return isNeedTransform ? TableHelper::GetNumberString(money) : ToText(money);
}

// ---- Have and need

std::string UIHelper::GetEnoughMoney(int32_t showMoney, int32_t haveMoney) {
    // The colour is decided by the raw amounts, because shortened texts may look alike: 234567 and
    // 234560 can both read "23.45万".
    return Compared(TableHelper::GetNumberString(showMoney), TableHelper::GetNumberString(haveMoney),
                    haveMoney >= showMoney);
}
std::string UIHelper::GetEnoughGold(int32_t money) { return GetEnoughMoney(money, GetGold()); }
std::string UIHelper::GetEnoughBindGold(int32_t money) { return GetEnoughMoney(money, GetBindGold()); }
// Compares with the bound coins, whereas GetCoin shows m_coin.
std::string UIHelper::GetEnoughCoin(int32_t money) { return GetEnoughMoney(money, GetBindCoin()); }
std::string UIHelper::GetCost(int32_t have, int32_t cost) { return Compared(ToText(have), ToText(cost), have >= cost); }

std::string UIHelper::GetItem(int32_t id, int32_t num) {
    const ItemDef* def = ItemDefManager::instance().GetDataByID(id);
    // An unknown id is logged and gives an empty text.
    if (!def) {
        DebugHelper::LogError(DebugTypeEnum::ResourseLog, Format("策划配的什么鬼，ID 不存在 ， id是{0}", id));
        return {};
    }
    const int32_t have = GetItemNumber(id);
    return def->m_name + "X" + Compared(ToText(num), ToText(have), have >= num);
}

// ---- Dialogs

void UIHelper::ShowHintOnlyOK(const std::string& str) {
    Dialog().SetHint(HintType::Notice, str, GetOkWord(), &UICommonHint::Close);
}
void UIHelper::ShowHintOkCancal(const std::string& text, UICommonHint::Action cancal, UICommonHint::Action ok) {
    Dialog().SetHint(HintType::Question, text, GetCancalWord(), std::move(cancal), GetOkWord(), std::move(ok));
}
void UIHelper::Ask(const std::string& text, UICommonHint::Action yes) {
    // Closes before it calls yes, because yes may ask the next question. Closing afterwards would
    // hit that new dialog instead of the answered one.
    ShowHintOkCancal(text, &UICommonHint::Close, [yes = std::move(yes)] {
        UICommonHint::Close();
        yes();
    });
}
void UIHelper::ShowQuitOrRetry(const std::string& text, UICommonHint::Action retry, const std::string& back) {
    // Has to be set before SetHint, which it is meant for.
    CommonHint::m_isUrgent = true;
    // The type is a set of bits: Center adds the middle button to the two of a question. Without a
    // name for the way back the bit stays off and the middle text is empty.
    const HintType type = static_cast<HintType>(static_cast<int32_t>(HintType::Question) |
                                                (back.empty() ? 0 : static_cast<int32_t>(HintType::Center)));
    // The words are literals rather than Helpers::Language, which needs loaded texts. The middle
    // answer only closes the dialog; retry is passed on as it is and has to close it itself if it
    // should go.
    Dialog().SetHint(
        type, text, "退出", [] { Loop::Get().Quit(); }, back, &UICommonHint::Close, "重试", std::move(retry));
}
void UIHelper::ShowNoBindGold() { ShowHintOnlyOK(Helpers::Language(70137)); }
void UIHelper::ShowNoCoin() { ShowHintOnlyOK(Helpers::Language(70052)); }
void UIHelper::ShowNoLeagueDevote() { ShowHintOnlyOK(Helpers::Language(100001009)); }

void UIHelper::ShowNoGold(int32_t languageId) {
    Dialog().SetHint(HintType::Question, Helpers::Language(languageId), GetCancalWord(), &UICommonHint::Close,
                     Helpers::Language(100032), [] {
                         // The recharge window comes last, since CloseAllUI would hide it if it
                         // were already open.
                         UICommonHint::Close();
                         UIManager::instance().CloseAllUI();
                         OpenRechargeWnd();
                     });
}

void UIHelper::ShowGoVip() {
    // At the highest level there is nothing to recharge for, so a plain notice replaces the
    // question.
    if (Helpers::playerData().m_vipLevel >= VipPayManager::GetMaxVipLv())
        return ShowHintOnlyOK(Helpers::Language(902341));
    Dialog().SetHint(HintType::Question, Helpers::Language(300001003), GetCancalWord(), &UICommonHint::Close,
                     Helpers::Language(300001004), [] {
                         UIManager::instance().CloseAllUI();
                         UICommonHint::Close();
                         OpenRechargeWnd();
                     });
}

// ---- What is missing

void UIHelper::QuickToBuy(int32_t itemId, const std::string& question, int32_t needNum, int32_t haveNum, bool tips) {
    // Without tips the request goes out at once. With them the left button shows the item, the
    // right one buys, and the exit button belongs to the dialog type.
    if (!tips) return QuickToBuy(itemId, needNum, haveNum);
    Dialog().SetHint(
        HintType::ExitQuestion, question, Helpers::Language(300001009),
        [itemId] {
            UICommonHint::Close();
            UIManager::instance().OpenUI<UIGoodsTips>()->ShowGoodsTips(ShowGoodTipsType::SHOW_COMPER,
                                                                       std::make_shared<Item>(itemId), false);
        },
        Helpers::Language(300001010),
        [=] {
            UICommonHint::Close();
            QuickToBuy(itemId, needNum, haveNum);
        });
}

// Of a purse so many are needed as are worth the missing money.
void UIHelper::QuickToBuy(int32_t itemId, int32_t needNum, int32_t haveNum) {
    constexpr int32_t kPurse = 80000006;
    int32_t number = needNum - haveNum;
    const ItemDef* def = itemId == kPurse ? ItemDefManager::instance().GetDataByID(itemId) : nullptr;
    // With 90 needed, 20 there and a sell price of 30, the missing 70 become 70 / 30 + 1 = 3
    // purses. Without a row or with a price of 0 the number stays 70, which also avoids a division
    // by zero.
    if (def && def->m_sellprice > 0) number = number / def->m_sellprice + 1;
    QuickBuyController::Request(itemId, number);
}

// OpenInstead sets the open windows aside and brings them back when this one closes.
void UIHelper::OpenRechargeWnd() { UIManager::instance().OpenInstead("UIVipPrepaid"); }
void UIHelper::OfferRecharge() { UIManager::instance().OpenInstead(FirstPayManager::WindowToOffer(false)); }

// ---- Words

std::string UIHelper::GetOkWord() { return Helpers::Language(kOk); }
std::string UIHelper::GetCancalWord() { return Helpers::Language(kCancel); }

void UIHelper::KeepNameShort(InputField& input) {
    std::string name = Replace(input.Value(), " ", "");
    // The length is measured without markup, but the cut takes one UTF-16 unit off the raw text. A
    // cut may therefore remove or break a tag, so the length is measured again on each pass. A
    // field with no limit keeps its length and loses only its blanks.
    while (input.m_limit > 0 && Utf16Length(StripMarkup(name)) > static_cast<std::size_t>(Define::USER_NAME_LENGTH)) {
        name = CutUtf16(name, Utf16Length(name) - 1);
    }
    input.SetQuietly(name);
}

std::string UIHelper::GetServerState(int32_t state, bool isNew) {
    // The order of the checks is the priority: states 100 and 1000 win over isNew, and isNew wins
    // over state 10. Any other state of an old server gives an empty text.
    if (state == 100 || state == 1000) return "[cccccc]" + Helpers::Language(5500012) + "[-]";
    if (isNew) return Helpers::ColorGreen + Helpers::Language(5500010) + "[-]";
    if (state == 10) return Helpers::ColorRed + Helpers::Language(5500011) + "[-]";
    return "";
}

std::string UIHelper::ChangeTime(int64_t time, bool isMS) {
    // Cuts off the rest, so 59999 milliseconds count as 59 seconds.
    if (isMS) time /= 1000;
    // For 90061 seconds: 25 hours % 24 = 1, 1501 minutes % 60 = 1, and 1 second. The full day
    // dropped from the hours is put in front below, and left out when it is 0.
    const std::string text = Format("{0}小时{1}分{2}秒", time / 3600 % 24, time / 60 % 60, time % 60);
    return time / 86400 != 0 ? Format("{0}天", time / 86400) + text : text;
}

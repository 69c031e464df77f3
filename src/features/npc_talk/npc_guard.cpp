/*
 * Shows and pays out the experience kept by the guard, as part of NpcFunc. Ways builds the list of
 * payouts from the constants on each call, ShowGuard draws a row for each and keeps the chosen
 * index in m_times, and Claim, reached through Enter, looks up that index in a newly built list,
 * checks the money and sends the request. The order of the list must therefore be the same for
 * drawing and claiming.
 */
#include "config/codes.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/settings.h"
#include "features/dungeons/dungeon_requests.h"
#include "features/dungeons/trans_manager.h"
#include "features/npc_talk/npc_func.h"
#include "framework/core/debug_helper.h"
#include "framework/core/report_events.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "ui/ui_helper.h"

// The goddess who keeps experience for whoever has guarded her: once for nothing, or several times over for a price.
namespace {
constexpr int32_t kGoddess = 300000;  // as the trial's monsters number her

struct Way {
    int32_t times = 1, money = 0, price = 0;
};
std::vector<Way> Ways() {
    // The inner braces make one default Way: once, at price 0. So the list is never empty, index 0
    // is free, and the first valid row of the constants has index 1.
    std::vector<Way> ways{{}};
    for (const auto& row : ConstDefineDefManager::instance().GetConstListIntArray(ConstDefine::GuardExpCost)) {
        if (row.size() >= 3) {
            ways.push_back({row[0], row[1], row[2]});
        } else {
            DebugHelper::LogError(DebugTypeEnum::UILog,
                                  Format("ConstDefine:{0}配置错误", static_cast<int32_t>(ConstDefine::GuardExpCost)));
        }
    }
    return ways;
}
}  // namespace

void NpcFunc::ShowGuard() {
    constexpr int32_t kTitle = 304505005, kTimes = 400005001, kFree = 400005002;
    const int64_t kept = TransManager::instance().guardexp;
    const MonsterPropertyDef* goddess = MonsterPropertyDefManager::instance().GetDataByID(kGoddess);
    // The product is formed in 64 bits, since 2000000 health at a rate of 2000 gives 4000000000,
    // too much for 32. Without the goddess in the table it is 0 and the hint below is left out.
    const int64_t most = int64_t{goddess ? goddess->m_hp : 0} *
                         ConstDefineDefManager::instance().GetConstInt(ConstDefine::GuardExpExchange);
    std::string text = Format("女神为你留着 [#gold]{0}[-] 点经验。", kept);
    if (most > kept) text += Format("\n护得再周全些，还能多得 {0} 点。", most - kept);
    ShowText(Helpers::Language(kTitle), text);
    m_enterBtn->m_label->SetText("领取");

    const std::vector<Way> ways = Ways();
    // At first m_times is -1, so the last way is chosen: with three ways, index 2. A later choice
    // is kept as long as it still fits the list.
    if (m_times < 0 || m_times >= std::ssize(ways)) m_times = static_cast<int32_t>(ways.size()) - 1;
    std::vector<TalkAnswer> choices;
    for (int32_t i = 0; i < std::ssize(ways); ++i) {
        const Way& way = ways[static_cast<std::size_t>(i)];
        choices.push_back({.icon = "sunrise#DCC08A",
                           .text = Format("{0}：{1}", Helpers::Language(kTimes, way.times), kept * way.times),
                           .note = way.price == 0
                                       ? Helpers::Language(kFree)
                                       : Format("{0}{1}", way.price, Helpers::GetNameWithCurrencyType(way.money)),
                           .action = {this,
                                      [this, i] {
                                          // Drawing everything again moves the mark to the new
                                          // row; nothing is sent until Enter.
                                          m_times = i;
                                          ShowGuard();
                                      }},
                           .isChosen = i == m_times});
    }
    ShowChoices(choices);
}

void NpcFunc::Claim() {
    const std::vector<Way> ways = Ways();
    if (m_times < 0 || m_times >= std::ssize(ways)) return;
    const Way& way = ways[static_cast<std::size_t>(m_times)];
    const auto money = static_cast<Currency_Type>(way.money);
    // The free way asks for 0, so an empty purse passes.
    if (Helpers::GetNumWithCurrencyType(way.money) < way.price) {
        if (money == Currency_Type::Shoe_Type) return UIHelper::ShowNoGold();
        return Helpers::Say(Helpers::GetNameWithCurrencyType(way.money) + "不足！");
    }
    if (money == Currency_Type::Shoe_Type) Raise(ReportEventEnum::GoldPurchurse, "守卫女神", 1, way.price);
    if (money == Currency_Type::BindShoe_Type) Raise(ReportEventEnum::BindGoldPurchurse, "守卫女神", 1, way.price);
    // The request counts the ways from 1, so the free one at index 0 is sent as 1.
    DungeonRequests::ClaimGuardExp(m_times + 1);  // the answer tells what is left
    TransManager::instance().ResetState();
    Close();
}

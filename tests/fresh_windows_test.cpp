#include <gmock/gmock.h>

#include "items/items_practice.h"
#include "net/servers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "proto/chat.pb.h"
#include "proto/common.pb.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/choice_list.h"
#include "ui/ui_manager.h"

// Whatever the player gains or loses while a window is open, it shows what it would show if it were opened just then.
// Every window and each of its tabs is tried; a new one needs no word here. The same holds for one that has stepped
// aside for another meanwhile, and comes back; and for one that is open at midnight.
namespace {

// Goods and money that come and go: at each call what was taken the last time returns, and something else leaves. The
// player also pays, which many windows reward.
class Fortune {
public:
    explicit Fortune(PracticeLink& link) : m_link(link) {}

    void Turn() {
        ProtoNetWorkMessage::c2gs_chat words;
        words.set_channel_id(1);
        words.set_msg("充值 100");
        MapServer::instance().Send(words);
        constexpr int32_t kParts = 3, kPart = 900'000'000;
        const std::vector<ProtoNetWorkMessage::item_info> back = std::exchange(m_taken, {});
        std::vector<int32_t> slots;
        for (const auto& [slot, item] : BagSlots(*m_link.role)) slots.push_back(slot);
        ++m_turn;
        for (const int32_t slot : slots) {
            if (slot % kParts == m_turn % kParts) m_taken.push_back(*TakeFromBag(m_link, slot));
        }
        for (const auto& item : back) PutIntoBag(m_link, item);
        for (const PriceType money : {PriceType::Coin, PriceType::Gold, PriceType::BindCoin, PriceType::BindGold}) {
            if (m_turn % 2 == 0)
                GiveCoins(m_link, std::exchange(m_paid[money], 0), money);
            else
                for (int32_t part = kPart; part > 0; part /= 2) m_paid[money] += Pay(m_link, money, part) ? part : 0;
        }
    }

private:
    PracticeLink& m_link;
    int32_t m_turn = 0;
    std::vector<ProtoNetWorkMessage::item_info> m_taken;
    std::map<PriceType, int32_t> m_paid;
};

// What a window shows: its texts by path, which row of each list is chosen, and how many of it.
struct View {
    std::map<std::string, std::vector<std::string>> texts;
    std::vector<std::pair<std::string, int32_t>> choices;

    explicit View(const Ref<IUIPanel>& panel) {
        if (!panel || !panel->IsActive()) return;
        for (const Label* label : panel->Object().AllBelow<Label>(false)) {
            if (!label->Text().empty()) texts[label->Object().Path()].push_back(label->Text());
        }
        std::map<std::string, int32_t> rows;
        for (const Toggle* toggle : panel->Object().AllBelow<Toggle>(false)) {
            const std::string path = toggle->Object().Path();
            const int32_t row = rows[path]++;
            if (toggle->Value()) choices.emplace_back(path, row);
        }
        for (const CountPicker* count : panel->Object().AllBelow<CountPicker>(false))
            choices.emplace_back(count->Object().Path(), count->Value());
    }
    std::vector<std::string> At(const std::string& path) const {
        const auto found = texts.find(path);
        return found == texts.end() ? std::vector<std::string>() : found->second;
    }
};

constexpr std::size_t kShares = 4;  // side by side in as many processes
std::vector<std::string> Share(std::size_t share, std::size_t shares = kShares) {
    const std::vector<std::string> all = AllPanels();
    std::vector<std::string> windows;
    for (std::size_t i = share; i < all.size(); i += shares) {
        if (all[i] != "UILoading") windows.push_back(all[i]);  // its tips are drawn by lot
    }
    return windows;
}

enum class Meanwhile : int8_t { HeTrades, HeTradesElsewhere, TheDayBegins };

class Looker {
public:
    Looker(const std::vector<std::string>& windows, Meanwhile meanwhile) : m_meanwhile(meanwhile) {
        for (const std::string& window : windows) LookAt(window);
    }

private:
    void LookAt(const std::string& window) {
        std::vector<std::string> tabs{""};
        if (const Ref<IUIPanel> panel = Open(window, "")) {
            for (const Ref<Toggle>& tab : OtherTabs(panel->Object())) tabs.push_back(tab->m_label->Text());
        }
        for (const std::string& tab : tabs) {
            SCOPED_TRACE(window + " " + tab);
            std::vector<std::string> stale = Compare(window, tab);
            // Each day is like the other, unless somebody has logged off in that very second.
            if (m_meanwhile == Meanwhile::TheDayBegins && !stale.empty()) stale = Compare(window, tab);
            EXPECT_THAT(stale, testing::IsEmpty());
            if (m_meanwhile == Meanwhile::HeTradesElsewhere) ChooseAndReturn(window, tab);
        }
    }

    // What changes without a reason, as a clock does, proves nothing; nor does a window that begins with another
    // entry now.
    std::vector<std::string> Compare(const std::string& window, const std::string& tab) {
        Ref<IUIPanel> panel = Open(window, tab);
        m_world.Advance(1.2f);
        const View before(panel);
        m_world.Advance(1);  // any clock has gone on since
        const View later(panel), again(panel = Open(window, tab));
        const Ref<IUIPanel> other = m_meanwhile == Meanwhile::HeTradesElsewhere ? StepAside(window) : nullptr;
        if (m_meanwhile == Meanwhile::TheDayBegins)
            m_world.PassDays(1);
        else
            m_fortune.Turn();
        m_world.Advance(0.5f);
        if (other) UIManager::instance().CloseUI(*other);
        m_world.Advance(0.5f);
        const bool isOpen = panel && panel->IsActive();
        if (m_meanwhile == Meanwhile::TheDayBegins && !isOpen) return {};  // it has ended with the day
        const View after(panel), anew(Open(window, tab));
        if (after.choices != anew.choices) return {};
        std::vector<std::string> stale;
        for (const auto& [path, texts] : anew.texts) {
            const bool isSteady = before.At(path) == again.At(path) && before.At(path) == later.At(path);
            if (isSteady && after.At(path) != texts)
                stale.push_back(path + ": " + testing::PrintToString(after.At(path)) + " in place of " +
                                testing::PrintToString(texts));
        }
        return stale;
    }

    // What he has chosen, and how many of it, is what he comes back to.
    void ChooseAndReturn(const std::string& window, const std::string& tab) {
        const Ref<IUIPanel> panel = Open(window, tab);
        if (!panel || !panel->IsActive()) return;
        for (ChoiceList* list : panel->Object().AllBelow<ChoiceList>(false)) {
            int64_t last = 0;
            for (const ChoiceRow* row : list->Object().AllBelow<ChoiceRow>(false)) last = row->m_id;
            if (last != 0) list->Choose(last);
        }
        m_world.Advance(0.5f);
        for (CountPicker* count : panel->Object().AllBelow<CountPicker>(false)) count->SetValue(2);
        const View chosen(panel);
        const Ref<IUIPanel> other = StepAside(window);
        m_world.Advance(0.5f);
        UIManager::instance().CloseUI(*other);
        m_world.Advance(0.5f);
        EXPECT_EQ(View(panel).choices, chosen.choices);
    }

    static Ref<IUIPanel> StepAside(const std::string& window) {
        return UIManager::instance().OpenInstead(window == "UISystem" ? "UIMall" : "UISystem");
    }

    Ref<IUIPanel> Open(const std::string& window, const std::string& tab) {
        if (m_last) UIManager::instance().CloseUI(*m_last);  // some stay when all are closed
        UIManager::instance().CloseAllUI();
        UIManager::instance().OpenUI("UIMain");
        m_world.Advance(0.2f);
        const Ref<IUIPanel> panel = m_last = UIManager::instance().OpenUI(window);
        m_world.Advance(0.4f);
        if (!panel || tab.empty()) return panel;
        for (const Ref<Toggle>& other : OtherTabs(panel->Object())) {
            if (other->m_label->Text() != tab) continue;
            TouchTab(*other);
            m_world.Advance(0.3f);
            break;
        }
        return panel;
    }

    const Meanwhile m_meanwhile;
    PracticeWorld m_world;
    Fortune m_fortune{m_world.link};
    Ref<IUIPanel> m_last;
};

// Whoever opens a window just before the link is lost sees in it what the server has, once that is back.
TEST(FreshWindows, AreFilledAfterALostLink) {
    PracticeWorld world;
    const struct {
        const char *window, *tab, *text;
        GameCode answer;
    } cases[] = {
        {"UISuperLuckyBigTurntable", "", "/Prizes_1/Number", GameCode::cmd_gs2c_lucky_turntable_init},
        {"UIIntegralturntable", "/ShopTab", "/Goods/Name", GameCode::cmd_gs2c_score_shop_open},
        {"UINewLottery", "", "/LeftTimes", GameCode::cmd_gs2c_get_lottery_info},
        {"UITeam", "", "/MyTeam/LeaderName", GameCode::cmd_gs2c_team_info_list_nearby},
    };
    for (const auto& each : cases) {
        const std::string window = each.window;
        const auto open = [&] {
            UIManager::instance().OpenAlone(window);
            world.Advance(0.5f);
            if (*each.tab != 0) world.Click(window + each.tab);
            world.Advance(0.5f);
        };
        world.server.Treat(each.answer, {.delay = 5});
        open();
        world.LoseLink();
        world.server.Untreat(each.answer);
        world.Advance(1);
        const std::string shown = world.IsShown(window + each.text) ? world.Text(window + each.text) : "";
        open();
        EXPECT_EQ(shown, world.Text(window + each.text)) << window;
        EXPECT_NE(shown, "") << window;
    }
}

// A few in each world: events end after some days.
void LookAtMidnight(std::size_t share) {
    constexpr std::size_t kWorlds = 7;
    for (std::size_t world = 0; world < kWorlds; ++world)
        Looker(Share(share + world * kShares, kWorlds * kShares), Meanwhile::TheDayBegins);
}

TEST(FreshWindows, FirstShare) { Looker(Share(0), Meanwhile::HeTrades); }
TEST(FreshWindows, SecondShare) { Looker(Share(1), Meanwhile::HeTrades); }
TEST(FreshWindows, ThirdShare) { Looker(Share(2), Meanwhile::HeTrades); }
TEST(FreshWindows, FourthShare) { Looker(Share(3), Meanwhile::HeTrades); }
TEST(FreshWindows, FirstShareComesBack) { Looker(Share(0), Meanwhile::HeTradesElsewhere); }
TEST(FreshWindows, SecondShareComesBack) { Looker(Share(1), Meanwhile::HeTradesElsewhere); }
TEST(FreshWindows, ThirdShareComesBack) { Looker(Share(2), Meanwhile::HeTradesElsewhere); }
TEST(FreshWindows, FourthShareComesBack) { Looker(Share(3), Meanwhile::HeTradesElsewhere); }
TEST(FreshWindows, FirstShareAtMidnight) { LookAtMidnight(0); }
TEST(FreshWindows, SecondShareAtMidnight) { LookAtMidnight(1); }
TEST(FreshWindows, ThirdShareAtMidnight) { LookAtMidnight(2); }
TEST(FreshWindows, FourthShareAtMidnight) { LookAtMidnight(3); }
}  // namespace

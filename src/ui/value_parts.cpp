/*
 * Fills small parts of windows with values: moneys, changes, stars, costs, conditions and
 * countdowns. Parts that depend on what the player owns mark his changes as seen when they draw,
 * and in Frame draw again only when those marks are old. Countdown has no such mark; it compares
 * the seconds left with those it showed last. The other parts change only when their Set is
 * called.
 */
#include "ui/value_parts.h"

#include "framework/helpers/helpers.h"
#include "framework/time/time_utility.h"
#include "items/item.h"
#include "items/step_cost.h"
#include "platform/widgets/label.h"
#include "platform/widgets/look.h"
#include "platform/widgets/sprite.h"
#include "player/money.h"
#include "ui/prop.h"
#include "ui/ui_helper.h"

SCRIPT(PurseMoney, (m_kind, m_full, m_icon, m_label), ())
SCRIPT(Change, (m_caption, m_before, m_after, m_arrow), ())
SCRIPT(Stars, (m_star), ())
SCRIPT(Cost, (m_cell, m_name, m_have), ())
SCRIPT(Price, (m_icon, m_amount), ())
SCRIPT(Condition, (m_caption, m_value, m_tick), ())
SCRIPT(Countdown, (m_pattern, m_minutes), ())

void PurseMoney::Refresh() {
    m_seen.Renew();
    m_icon->SetSprite(Money::Icon(m_kind));
    m_label->SetText(UIHelper::MoneyTransform(Money::Held(m_kind), !m_full));
}

void Change::Set(int64_t before, int64_t after) {
    Set(ToText(before), ToText(after));
    // Comes after the call for texts, which paints the new value as better in any case. From 120
    // to 150 stays better, from 150 to 120 becomes worse, and an equal value gets the plain
    // colour.
    m_after->SetColor(Look::Named(after > before ? "better" : after < before ? "worse" : "paper"));
}
void Change::Set(const std::string& before, const std::string& after) {
    m_before->SetText(before);
    m_after->SetText(after);
    m_after->SetColor(Look::Named("better"));
    m_arrow->Object().SetActive(!after.empty());
}

void Change::SetCaption(const std::string& text) { m_caption->SetText(text); }

void Stars::Set(int32_t lit) {
    for (const Ref<Sprite>& star : m_star) {
        // Counts down while it goes along: with lit = 3 the first three stars are lit and the rest
        // are not. Zero or less lights none, and more than there are lights them all.
        star->SetSprite(lit-- > 0 ? "beibao_shenyiUpStar" : "beibao_shenyiUpStar_Spr");
    }
}

void Cost::Set(int32_t itemId, int64_t need) {
    m_item = itemId;
    m_need = need;
    const auto item = std::make_shared<PropData>(itemId);
    m_cell->Set(item);
    // The amounts stand in m_have, so the cell itself shows none.
    m_cell->SetNumber("");
    m_name->SetText(item->prop() ? Helpers::GetStringByQuality(item->prop()->Name(), item->def()->m_quality) : "");
    ShowHeld();
}
void Cost::Frame() {
    // Item 0 means that nothing has been set yet.
    if (m_item != 0 && m_seen.IsOld()) ShowHeld();
}
void Cost::ShowHeld() {
    m_seen.Renew();
    const int64_t held = StepCost::Held(m_item);
    const bool isMoney = Money::OfItem(m_item) != nullptr;
    // A money is shortened on both sides of the stroke; other things show plain counts, such as
    // 3/10.
    m_have->SetText(isMoney ? UIHelper::MoneyTransform(held, true) + "/" + UIHelper::MoneyTransform(m_need, true)
                            : Format("{0}/{1}", held, m_need));
    m_have->SetColor(Look::Named(IsEnough() ? "better" : "worse"));
}
bool Cost::IsEnough() const { return StepCost::Held(m_item) >= m_need; }

void Price::Set(Currency_Type kind, int64_t amount) {
    m_kind = kind;
    m_need = amount;
    m_seen.Renew();
    m_icon->SetSprite(Money::Icon(kind));
    m_amount->SetText(ToText(amount));
    m_amount->SetColor(Look::Named(IsEnough() ? "paper" : "worse"));
}
void Price::Frame() {
    // The amount stays as Set wrote it, so only the colour can change. A price of 0 keeps the
    // colour it got there.
    if (m_need > 0 && m_seen.IsOld()) m_amount->SetColor(Look::Named(IsEnough() ? "paper" : "worse"));
}
bool Price::IsEnough() const { return Money::Held(m_kind) >= m_need; }

void Condition::Set(const std::string& text, const std::string& value, bool isMet) {
    m_caption->SetText(text);
    m_value->SetText(value);
    m_value->SetColor(Look::Named(isMet ? "paper" : "worse"));
    m_tick->SetActive(isMet);
    Object().SetActive(true);
}

void Countdown::Until(int64_t moment, Callback<void()> over) {
    m_moment = moment;
    m_over = std::move(over);
    // The seconds left are never below 0, so -1 differs from them and the Frame below writes the
    // label at once. If the moment has already passed, that same Frame also calls over, before
    // Until returns.
    m_shown = -1;
    m_isRunning = true;
    Frame();
}

void Countdown::Frame() {
    if (!m_isRunning) return;
    const int64_t left = std::max<int64_t>(m_moment - Helpers::serverTime(), 0);
    if (std::exchange(m_shown, left) != left) Need(Object().Get<Label>()).SetText(TextOf(left));
    if (left > 0) return;
    // The countdown is stopped and its callback taken out before the call, so the callback may
    // start a new countdown with Until without losing it.
    m_isRunning = false;
    std::exchange(m_over, {})();
}

// Counts the places {0}, {1} and so on in the pattern, up to the first that is missing, and picks
// as many units, the largest first. With three places 3725 seconds give 1, 2 and 5; with two
// places and m_minutes they give 1 and 2, and the seconds are dropped.
std::string Countdown::TextOf(int64_t left) const {
    constexpr int64_t kUnits[] = {1, 60, 3600, 86400};
    std::size_t holes = 0;
    while (holes < std::size(kUnits) && m_pattern.find("{" + ToText(holes) + "}") != std::string::npos) ++holes;
    if (holes == 1) {
        // The clock has its hours only from 3600 seconds on.
        const bool hasHours = left >= kUnits[2];
        return Format(m_pattern, TimeUtility::TimeToString(static_cast<int32_t>(left), hasHours, true, true, ':'));
    }
    std::vector<std::string> values;
    const std::size_t last = m_minutes;
    for (std::size_t i = std::min(holes + last, std::size(kUnits)); i > last; --i) {
        values.push_back(ToText(left / kUnits[i - 1]));
        left %= kUnits[i - 1];
    }
    // Leading zeros go, with their units.
    std::string pattern = m_pattern;
    // Cuts from one place to the next, which takes the unit between them along. With 125 seconds
    // "{0}h {1}m {2}s" becomes "{1}m {2}s" and reads "2m 5s". The places keep their numbers, so
    // the values still fit, and the last value stays even when it is 0.
    for (std::size_t i = 0; i + 1 < values.size() && values[i] == "0"; ++i) {
        const std::size_t begin = pattern.find("{" + ToText(i) + "}"), end = pattern.find("{" + ToText(i + 1) + "}");
        if (begin < end) pattern.erase(begin, end - begin);
    }
    return FormatList(pattern, values);
}

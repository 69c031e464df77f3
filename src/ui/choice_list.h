#pragma once
#include "framework/helpers/widget_lists.h"
#include "platform/widgets/button.h"

class ChoiceList;

// What a ChoiceList puts on each of its rows.
class ChoiceRow : public Touchable {
public:
    void OnClick() override;

    int64_t m_id = 0;
};

// A list of which the player chooses one entry. The choice is kept by the entry's id, however the list changes, and its
// row is marked. Without a choice the first entry is taken, or the one that the caller prefers.
//     <ChoiceList name="Mails" none="没有邮件"> <ListRow name="Rows" template="true" script="MailRow"/> </ChoiceList>
//     Ref<ChoiceList> m_mails;
//     m_mails->Show<MailRow>(mails, [](const Mail& mail) { return mail.id; }, [](MailRow& row, const Mail& mail) { …
//     });
// What destroys asks first, at least where no finger has chosen: `if (m_treasures->WaitsForTouch()) …`. What only works
// on the entry holds back after the choice has moved on by itself, so that a second press never meets the next one.
class ChoiceList : public Component {
public:
    template <class Row, class Records, class IdOf, class Fill>
    void Show(const Records& records, const IdOf& idOf, const Fill& fill, int64_t preferred = 0) {
        m_ids.clear();
        for (const auto& record : records) m_ids.push_back(WidgetLists::IdOf(idOf, record));
        Settle(preferred);
        WidgetLists::ShowRows(m_rows, records, [&](Toggle& toggle, const auto& record, int32_t index) {
            Mark(toggle, m_ids[static_cast<std::size_t>(index)]);
            Row& row = Need(OnNode<Row>(toggle.Object()));
            if constexpr (std::is_invocable_v<Fill, Row&, decltype(record)>)
                fill(row, record);
            else
                fill(row, record, index);
        });
        End();
    }

    int64_t Chosen() const { return m_chosen; }  // an id; 0 in an empty list
    // Nobody has touched this entry: it was taken in place of one that has gone, or because it stood first.
    bool WaitsForTouch() const { return !m_isTouched; }
    // The chosen entry has gone, and another stands in its place that nobody has touched.
    bool HasMovedOn() const { return m_hasMovedOn; }

    void Choose(int64_t id);  // as a touch does
    void Prefer(int64_t id);  // by the game: shown and marked, but it still waits for a touch
    void Forget();            // the next Show begins anew, at its start

    Callback<void()> onChosen;  // by the player

    std::vector<Ref<Toggle>> m_rows;
    Ref<SceneObject> m_none;  // shown in place of an empty list
    Ref<ScrollView> m_scroll;

private:
    void Settle(int64_t preferred);
    void Mark(Toggle& row, int64_t id) const;
    void MarkAll() const;
    void End();

    std::vector<int64_t> m_ids;
    int64_t m_chosen = 0;
    bool m_isTouched = false, m_hasMovedOn = false, m_isNew = true;
};

#pragma once
#include "platform/widgets/touch.h"

class ScrollView;

// Panels keep the rows, cells or icons that they have made, and bring that list to the number they need now. What is
// too many is hidden, never destroyed; what is missing is copied from a template and starts at its parent's place.
class WidgetLists {
public:
    // One row for each record, filled anew; the list keeps its place. `fill` takes the row and the record, or what that
    // points to, and the record's number where it wants it.
    //     <List name="Members"> <ListRow template="true" script="MemberRow"/> </List>
    //     std::vector<Ref<MemberRow>> m_members;
    //     Helpers::ShowRows(m_members, members, [](MemberRow& row, const Member& member) { … });
    template <class Row, class Records, class Fill>
    static void ShowRows(std::vector<Ref<Row>>& rows, const Records& records, const Fill& fill) {
        const auto count = static_cast<int32_t>(std::size(records));
        SceneObject* first = ObjectOf(*At(rows, 0));
        Constitute(rows, count, first);
        int32_t index = 0;
        for (const auto& record : records) {
            FillRow(*rows[static_cast<std::size_t>(index)], record, index, fill);
            ++index;
        }
        Settle(*first);
    }

    // The same for rows that buy, sell, take in or send away: with the record's id a row knows when it shows another
    // one, and a press that comes down just then is meant for nobody.
    //     Helpers::ShowRows(m_applicants, applicants, &Applicant::id, [](ApplicantRow& row, const Applicant& …) { … });
    template <class Row, class Records, class Id, class Fill>
    static void ShowRows(std::vector<Ref<Row>>& rows, const Records& records, const Id& id, const Fill& fill) {
        ShowRows(rows, records, [&](Row& row, const auto& record, int32_t index) {
            Meaning::Set(*ObjectOf(row), static_cast<int64_t>(IdOf(id, record)));
            FillRow(row, record, index, fill);
        });
    }
    template <class Id, class Record>
    static auto IdOf(const Id& id, const Record& record) {
        if constexpr (std::is_invocable_v<Id, const Record&>)
            return std::invoke(id, record);
        else
            return std::invoke(id, *record);
    }

    // For lists that grow at their end, as a chat does: fills only the new row. Of more than `most` rows the oldest one
    // goes. The list follows, unless its reader has scrolled up: he keeps his place.
    //     Helpers::AddRow(m_lines, 100, [&](ChatLine& row) { row.Show(message); });
    template <class Row, class Fill>
    static void AddRow(std::vector<Ref<Row>>& rows, int32_t most, const Fill& fill) {
        std::vector<SceneObject*> objects;
        for (const Ref<Row>& row : rows) objects.push_back(ObjectOf(*row));
        const FeedPlace place(objects);
        const auto isShown = [](const SceneObject* each) { return each->IsActiveSelf(); };
        const bool isFull = std::count_if(objects.begin(), objects.end(), isShown) >= std::max(most, 1);
        const auto next = isFull ? std::find_if(objects.begin(), objects.end(), isShown)
                                 : std::find_if_not(objects.begin(), objects.end(), isShown);
        if (next == objects.end()) {
            Append(rows, *Copy(*At(objects, 0), objects[0]->Parent()));
        } else {
            const auto used = rows.begin() + (next - objects.begin());
            std::rotate(used, used + 1, rows.end());
            (*next)->SetChildIndex((*next)->Parent()->ChildCount() - 1);
        }
        Row& row = *rows.back();
        ObjectOf(row)->SetActive(true);
        fill(row);
        place.Settle();
    }

    // The copies stand beside the first entry. `objT` is the template, else the first entry; an empty list starts from
    // `objT` under `partetObj`. Lists of scene objects always copy their first entry.
    template <class T>
    static void Constitute(std::vector<Ref<T>>& list, int32_t needCount, SceneObject* objT,
                           SceneObject* partetObj = nullptr) {
        std::vector<SceneObject*> objects;
        for (const Ref<T>& entry : list) objects.push_back(ObjectOf(*entry));
        if (std::is_same_v<T, SceneObject> && !list.empty()) objT = nullptr;
        for (SceneObject* copy : Fill(objects, needCount, objT, partetObj)) Append(list, *copy);
    }

    // Only adds copies of the first entry, shown or hidden as that is.
    template <class T>
    static void Constitute(std::vector<Ref<T>>& list, int32_t needCount) {
        if (list.empty()) return;
        const SceneObject* first = ObjectOf(*list.front());
        const int32_t missing = needCount - static_cast<int32_t>(list.size());
        for (int32_t i = 0; i < missing; ++i) Append(list, *Copy(*first, first->Parent()));
    }

    // Places the rows beside this one, and scrolls their list back to its start.
    static void ShowFromStart(const SceneObject& row);

private:
    // Where the reader of a growing list is.
    class FeedPlace {
    public:
        explicit FeedPlace(const std::vector<SceneObject*>& rows);
        void Settle() const;

    private:
        SceneObject* m_first;
        ScrollView* m_view;
        SceneObject* m_last = nullptr;  // the newest row before; an empty list is followed
        float m_y = 0;
        bool m_follows = true;
    };

    template <class Row, class Record, class Fill>
    static void FillRow(Row& row, const Record& record, int32_t index, const Fill& fill) {
        if constexpr (std::is_invocable_v<Fill, Row&, const Record&>)
            fill(row, record);
        else if constexpr (std::is_invocable_v<Fill, Row&, const Record&, int32_t>)
            fill(row, record, index);
        else if constexpr (std::is_invocable_v<Fill, Row&, decltype(*record)>)
            fill(row, Need(record));
        else
            fill(row, Need(record), index);
    }
    static void Settle(const SceneObject& row);  // the rows find their places, the list stays where it was

    template <class T>
    static SceneObject* ObjectOf(T& entry) {
        if constexpr (std::is_same_v<T, SceneObject>)
            return &entry;
        else
            return &entry.Object();
    }
    template <class T>
    static void Append(std::vector<Ref<T>>& list, SceneObject& copy) {
        if (T* found = OnNode<T>(copy)) list.push_back(found);
    }
    static SceneObject* Copy(const SceneObject& from, SceneObject* parent);
    static std::vector<SceneObject*> Fill(const std::vector<SceneObject*>& list, int32_t needCount, SceneObject* objT,
                                          SceneObject* partetObj);
};

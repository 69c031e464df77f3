/*
 * Keeps one list of callbacks, filled by the constructors and sorted by source place, from which
 * Tell runs those entered for the property or money that changed.
 */
#include "player/player_watch.h"

#include "platform/base/errors.h"

namespace {
struct Entry {
    int32_t key;
    std::function<void(int64_t now)> call;
    std::source_location place;
    auto Order() const { return std::pair(std::string_view(place.file_name()), place.line()); }
};
// Built on first use and never destroyed: watches are static objects in many files, whose order of
// construction is not fixed.
std::vector<Entry>& Entries() {
    static auto* entries = new std::vector<Entry>;
    return *entries;
}
constexpr int32_t Key(Property_Type property) { return static_cast<int32_t>(property); }
// Moneys count down from -1, so money 3 gets -4 and cannot meet a property, whose key is its own
// number from 0 up.
constexpr int32_t Key(Currency_Type money) { return -1 - static_cast<int32_t>(money); }

void Enter(int32_t key, std::function<void(int64_t)> call, std::source_location place) {
    auto& entries = Entries();
    const Entry entry{key, std::move(call), place};
    // Inserting at the upper bound keeps the list sorted whatever the order of construction.
    entries.insert(
        std::upper_bound(entries.begin(), entries.end(), entry, [](auto& a, auto& b) { return a.Order() < b.Order(); }),
        entry);
}
void TellAll(int32_t key, int64_t now) {
    for (const Entry& entry : Entries()) {
        if (entry.key == key) Guard(entry.place.file_name(), [&] { entry.call(now); });
    }
}
}  // namespace

PlayerWatch::PlayerWatch(Property_Type property, Call call, std::source_location place) {
    Enter(
        Key(property), [call](int64_t) { call(); }, place);
}
PlayerWatch::PlayerWatch(Property_Type property, Taker taker, std::source_location place) {
    Enter(Key(property), taker, place);
}
PlayerWatch::PlayerWatch(Currency_Type money, Call call, std::source_location place) {
    Enter(
        Key(money), [call](int64_t) { call(); }, place);
}
void PlayerWatch::Tell(Property_Type property, int64_t now) { TellAll(Key(property), now); }
void PlayerWatch::Tell(Currency_Type money) { TellAll(Key(money), 0); }

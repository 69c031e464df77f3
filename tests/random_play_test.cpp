/*
 * Plays at random against a running world. In each step RandomPlay hands the client a filled
 * message, touches the screen or opens a window, and then a tenth of a second of game time passes.
 * There are no expectations: the test passes if the process lives until the time is up. The
 * choices are drawn from one seeded generator, so an added or removed draw changes everything that
 * follows for the same seed.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <random>

#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "game/game_state.h"
#include "items/item_manager.h"
#include "net/message_processer.h"
#include "platform/widgets/touch.h"
#include "platform/world/camera.h"
#include "player/player_data.h"
#include "support/heard_log.h"
#include "support/look_over.h"
#include "support/practice_world.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

// Looks for what nobody thought of: messages of every kind that the game handles, plausible and absurd ones, and
// touches anywhere. Nothing of it may end the process. RANDOM_SECONDS=600 looks longer, RANDOM_SEED=5 repeats a run.
namespace {
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// Makes the random moves and remembers the last one by name, so that the loop can print what was
// done.
class RandomPlay {
public:
    explicit RandomPlay(uint32_t seed) : m_random(seed) {}

    void Receive() {
        const auto builders = MessageBuilder::All();
        // Below stays under the number of builders, so next() never reaches the end as long as
        // there is at least one.
        const MessageBuilder& builder = **std::next(builders.begin(), Below(static_cast<int32_t>(std::size(builders))));
        m_last = builder.Example().GetDescriptor()->name();
        MessageLink::Messages messages;
        messages.emplace_back(builder);
        // Filled in place, after the list has built the message and before the list is handed
        // over.
        Fill(*messages.back().m_ProtoObj, 0);
        MessageProcesser::instance().AddMessages(std::make_shared<MessageLink>(), std::move(messages));
    }
    void Touch() {
        const Vector2 place{static_cast<float>(Below(Screen::Width())), static_cast<float>(Below(Screen::Height()))};
        m_last = "a touch";
        // Down and up at the same place, which makes a tap and leaves no finger resting on the
        // screen.
        Pointer::Touch(0, place, true);
        Pointer::Touch(0, place, false);
    }
    // The list must not be empty: Below(0) gives 0, and there would be no first entry to read.
    void OpenSomething(const std::vector<std::string>& windows) {
        m_last = windows[static_cast<std::size_t>(Below(static_cast<int32_t>(windows.size())))];
        UIManager::instance().OpenUI(m_last);
    }
    // From 0 up to but not including end: Below(10) gives 0 to 9. The max keeps the range valid
    // for an end of 0, where the result is 0.
    int32_t Below(int32_t end) { return std::uniform_int_distribution<int32_t>(0, std::max(end - 1, 0))(m_random); }
    const std::string& Last() const { return m_last; }

private:
    // Half of the draws, 5 to 9, give a small number from 0 to 11, as counts, kinds and indexes
    // often are. The others give the limits of 32 bits, -1, something large, the player's own ID
    // or the ID of an existing item. The last two get past a lookup and reach the code behind it.
    // For unsigned fields the caller's cast turns -1 into the largest value.
    int64_t Number() {
        const auto& items = ItemDefManager::instance().data();
        switch (Below(10)) {
            case 0: return Below(2) ? INT32_MAX : INT32_MIN;
            case 1: return -1;
            case 2: return Below(2'000'000'000);
            case 3: return Helpers::playerInfo().m_ID;
            case 4: return items[static_cast<std::size_t>(Below(static_cast<int32_t>(items.size())))].m_id;
            default: return Below(12);
        }
    }
    // Texts that parsers and formatters stumble over: nothing at all, lists with and without
    // content, an open colour tag, a placeholder with a high index, bytes that are not UTF-8, and
    // a number too large for 64 bits.
    std::string Text() {
        constexpr const char* kTexts[] = {"",       "沈青舟",   "1,2;3,4", "[ff0000]x",
                                          "{0}{7}", "\xff\xfe", ";;,,",    "99999999999999999999"};
        return kTexts[Below(static_cast<int32_t>(std::size(kTexts)))];
    }
    void Fill(Message& message, int32_t depth) {
        const auto* reflection = message.GetReflection();
        for (int32_t i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const FieldDescriptor* field = message.GetDescriptor()->field(i);
            // Fields that are not required are left out one time in four, so handlers also meet
            // messages with gaps.
            if (!field->is_required() && Below(4) == 0) continue;
            // Repeated fields get 0 to 3 entries, and none deeper than three levels, so that lists
            // within lists do not multiply without end.
            const int32_t count = field->is_repeated() ? (depth > 3 ? 0 : Below(4)) : 1;
            for (int32_t each = 0; each < count; ++each) Set(message, *reflection, *field, depth);
        }
    }
    void Set(Message& message, const google::protobuf::Reflection& to, const FieldDescriptor& field, int32_t depth) {
        const bool adds = field.is_repeated();
        switch (field.cpp_type()) {
// Pastes the type's name into the reflection call: Int32 becomes AddInt32 for a repeated field and
// SetInt32 for a single one. Protobuf does not allow the one in place of the other.
#define NUMBER(kind, name, value) \
    case FieldDescriptor::kind:   \
        return adds ? to.Add##name(&message, &field, value) : to.Set##name(&message, &field, value);
            NUMBER(CPPTYPE_INT32, Int32, static_cast<int32_t>(Number()))
            NUMBER(CPPTYPE_INT64, Int64, Number())
            NUMBER(CPPTYPE_UINT32, UInt32, static_cast<uint32_t>(Number()))
            NUMBER(CPPTYPE_UINT64, UInt64, static_cast<uint64_t>(Number()))
            NUMBER(CPPTYPE_FLOAT, Float, static_cast<float>(Number()))
            NUMBER(CPPTYPE_DOUBLE, Double, static_cast<double>(Number()))
            NUMBER(CPPTYPE_BOOL, Bool, Below(2) == 1)
            NUMBER(CPPTYPE_STRING, String, Text())
#undef NUMBER
            case FieldDescriptor::CPPTYPE_MESSAGE:
                // Both calls return the nested message inside its parent, so filling it there is
                // enough. The depth grows with each level for the limit in Fill.
                return Fill(adds ? *to.AddMessage(&message, &field) : *to.MutableMessage(&message, &field), depth + 1);
            // Only enums are left, and they keep their default.
            default: return;
        }
    }

    std::mt19937 m_random;
    std::string m_last;
};

// A variable that is missing or cannot be read as a number gives the other value.
int32_t Wish(const char* name, int32_t otherwise) {
    const char* wish = std::getenv(name);
    return wish ? ReadInt(wish).value_or(otherwise) : otherwise;
}
}  // namespace

TEST(RandomPlay, NothingEndsTheGame) {
    const auto seed = static_cast<uint32_t>(Wish("RANDOM_SEED", 1));
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(Wish("RANDOM_SECONDS", 3));
    RandomPlay random(seed);
    const HeardLog quiet;  // handlers may complain
    for (int32_t game = 0; std::chrono::steady_clock::now() < end; ++game) {
        PracticeWorld world(game % 2 ? PracticeWorld::Who::New : PracticeWorld::Who::Rich);
        // The clock is checked here as well, so the last game does not play out its 400 steps. It
        // is real time, so a repeated seed makes the same moves but may stop at another step.
        for (int32_t step = 0; step < 400 && std::chrono::steady_clock::now() < end; ++step) {
            // Six in ten steps are messages, three are touches and one opens a window.
            const int32_t what = random.Below(10);
            if (what < 6) {
                random.Receive();
            } else if (what < 9) {
                random.Touch();
            } else {
                random.OpenSomething(AllPanels());
            }
            // Printed before the time passes, so if the game ends during Advance the last line
            // names the move that came before it.
            if (Wish("RANDOM_TELLS", 0)) std::fprintf(stderr, "%d.%d %s\n", game, step, random.Last().c_str());
            world.Advance(0.1f);
        }
    }
}

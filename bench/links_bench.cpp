// Decoding and dispatching a busy town's messages, against protobuf alone parsing the same bodies.
#include <benchmark/benchmark.h>

#include <random>

#include "net/frame.h"
#include "net/message_codec.h"
#include "net/message_creater.h"
#include "proto/bag.pb.h"
#include "proto/character.pb.h"
#include "proto/skill.pb.h"
#include "proto/unit.pb.h"

using namespace ProtoNetWorkMessage;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
// Raised by every Count handler, whatever its class; DecodeAndDispatch sets it to zero first and
// checks it at the end.
int64_t g_handled = 0;
template <class T>
void Count(const T&) {
    ++g_handled;
}
// A busy town: how many of a thousand messages are of each class. They come under ids that no feature handles.
struct Share {
    GameCode id;
    int count;
};
constexpr Share kTown[] = {{GameCode::cmd_gs2c_exchange_bag_item, 300},
                           {GameCode::cmd_gs2c_get_online_award, 300},
                           {GameCode::cmd_gs2c_get_single_boss_award, 250},
                           {GameCode::cmd_gs2c_league_invite, 40},
                           {GameCode::cmd_gs2c_mine_into_bag, 60},
                           {GameCode::cmd_gs2c_nearby_update, 40},
                           {GameCode::cmd_gs2c_stop_skill, 8},
                           {GameCode::cmd_gs2c_update_skill_proficiency, 2}};
// Tied to kTown by position: entry 0 makes 300 of the messages gs2c_player_move, entry 7 makes two
// of them gs2c_bag_items. A change of order in one list has to be made in the other. It is built
// at program start, before a Stream looks the ids up.
const Processers kHandlers{{kTown[0].id, Count<gs2c_player_move>},       {kTown[1].id, Count<gs2c_monster_move_info>},
                           {kTown[2].id, Count<gs2c_skill_effect>},      {kTown[3].id, Count<gs2c_look_info_player>},
                           {kTown[4].id, Count<gs2c_look_info_monster>}, {kTown[5].id, Count<gs2c_actor_disapearlist>},
                           {kTown[6].id, Count<gs2c_player_property>},   {kTown[7].id, Count<gs2c_bag_items>}};

// Sets every field through reflection and goes down into nested messages, with one to four
// elements in a repeated field. A class that contains itself would never come to an end here.
void Fill(Message& message, std::mt19937& random) {
    const auto& access = *message.GetReflection();
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = message.GetDescriptor()->field(i);
        const int count = field->is_repeated() ? 1 + static_cast<int>(random() % 4) : 1;
        for (int k = 0; k < count; ++k) {
            // The shift by 1 to 31 keeps the number from being negative and varies its size: by 1
            // it can reach 2147483647, by 31 it is 0 or 1. So the encoded numbers differ in length
            // too.
            const auto number = static_cast<int32_t>(random() >> (random() % 31 + 1));
            switch (field->cpp_type()) {
                case FieldDescriptor::CPPTYPE_MESSAGE:
                    Fill(field->is_repeated() ? *access.AddMessage(&message, field)
                                              : *access.MutableMessage(&message, field),
                         random);
                    break;
                case FieldDescriptor::CPPTYPE_STRING: access.SetString(&message, field, "青岚镇的旅人"); break;
                case FieldDescriptor::CPPTYPE_INT64:
                    // The factor is 64 bits wide, so the product can pass the range of int32_t
                    // without overflow.
                    if (field->is_repeated())
                        access.AddInt64(&message, field, number * 1000LL);
                    else
                        access.SetInt64(&message, field, number * 1000LL);
                    break;
                // Whatever isn't a message, a string or an int64 is taken for a single int32; a
                // class with other kinds of field needs a case of its own.
                default: access.SetInt32(&message, field, number);
            }
        }
    }
}

// The fixed seed gives each bench the same messages in the same order, so their figures can be
// compared. The bodies serve the two parsing benches, the frames the one that dispatches.
struct Stream {
    struct Body {
        int32_t id;
        // Borrowed from readers and shared by all bodies of its class; each parse overwrites the
        // one before.
        Message* reader;
        std::string bytes;
    };
    // Owns what Body::reader points to. The messages stay where they are when this vector grows,
    // since only the owning pointers move.
    std::vector<std::unique_ptr<Message>> readers;
    std::vector<Body> bodies;
    std::string frames;

    Stream() {
        std::mt19937 random(1);
        for (const Share& share : kTown) {
            const auto id = static_cast<int32_t>(share.id);
            Message* reader = readers.emplace_back(MessageBuilder::Find(id)->Example().New()).get();
            for (int i = 0; i < share.count; ++i) {
                const std::unique_ptr<Message> message(reader->New());
                Fill(*message, random);
                bodies.push_back({id, reader, EncodeMessage(*message)});
            }
        }
        // Mixes the classes before the frames are written, so a reader meets them in turns and not
        // in eight long runs.
        std::shuffle(bodies.begin(), bodies.end(), random);
        for (const Body& body : bodies) Frame::Append(frames, body.id, body.bytes);
    }
};

// Parsing into the same message again lets protobuf reuse the memory it holds, so this is close to
// the least that decoding can cost.
void ParseAlone(benchmark::State& state) {
    const Stream stream;
    for (auto _ : state) {
        for (const auto& body : stream.bodies) {
            if (!body.reader->ParsePartialFromArray(body.bytes.data(), static_cast<int>(body.bytes.size())))
                std::abort();
        }
    }
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(stream.bodies.size()));
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(stream.frames.size()));
}
BENCHMARK(ParseAlone);

// Differs from ParseAlone by making and freeing a message for each body; the gap between the two
// is the price of that.
void ParseAloneIntoNewMessages(benchmark::State& state) {
    const Stream stream;
    for (auto _ : state) {
        for (const auto& body : stream.bodies) {
            const std::unique_ptr<Message> message(body.reader->New());
            if (!message->ParsePartialFromArray(body.bytes.data(), static_cast<int>(body.bytes.size()))) std::abort();
        }
    }
    state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(stream.bodies.size()));
}
BENCHMARK(ParseAloneIntoNewMessages);

// The bytes as they come from the socket, to the end of each handler.
void DecodeAndDispatch(benchmark::State& state) {
    const Stream stream;
    MessageCreater creater(std::make_shared<MessageLink>());
    g_handled = 0;
    for (auto _ : state) {
        for (std::string_view left = stream.frames; !left.empty();) {
            const auto room = creater.Room();
            // Takes the smallest of what is left, the room offered and the bench's argument. With
            // room enough, 10,000 bytes in pieces of 4096 go in as 4096, 4096 and 1808, so a frame
            // may be cut anywhere.
            const std::size_t size =
                std::min<std::size_t>({left.size(), room.size(), static_cast<std::size_t>(state.range(0))});
            std::memcpy(room.data(), left.data(), size);
            // Must follow the copy, as it says how many bytes of the room are now filled. The room
            // is asked for anew in each round.
            creater.Added(size);
            left.remove_prefix(size);
            MessageProcesser::instance().Update();
        }
    }
    state.SetItemsProcessed(g_handled);
    // Every pass has to bring all 1000 messages to a handler: 50 passes must count 50,000.
    if (g_handled != state.iterations() * static_cast<int64_t>(stream.bodies.size())) state.SkipWithError("lost some");
}
BENCHMARK(DecodeAndDispatch)->Arg(4'096)->Arg(65'536);
}  // namespace

/*
 * Checks the codec byte by byte, against the protobuf compiler and in its log text, and checks the
 * ids against the message classes. Expected bodies are written in hex, so a field too many or too
 * few shows up directly. For the comparison with the compiler a message is encoded here, turned
 * into text and back by protoc, and then decoded here again. That test needs protoc on the path
 * and a folder it may write to.
 */
#include "net/message_codec.h"

#include <gmock/gmock.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/util/message_differencer.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "net/game_code.h"
#include "proto/auction.pb.h"
#include "proto/bag.pb.h"
#include "proto/friend.pb.h"
#include "proto/login.pb.h"
#include "proto/mail.pb.h"
#include "proto/role.pb.h"
#include "proto/task.pb.h"

using namespace ProtoNetWorkMessage;
using google::protobuf::Message;
using google::protobuf::util::MessageDifferencer;
using testing::HasSubstr;
using testing::Not;

namespace {
std::string Hex(std::string_view bytes) {
    std::string text;
    // The bytes have to be unsigned: where char is signed, one such as 0xac would be negative and
    // index before the start of the digits.
    for (unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

template <class M, class Fill>
std::string Encoded(Fill fill) {
    M message;
    fill(message);
    return Hex(EncodeMessage(message));
}

// Runs the protobuf compiler over one message: "--decode" makes text of a body, "--encode" the other way round.
std::string Protoc(const std::string& way, const Message& message, const std::string& input) {
    // The process id keeps test programs that run at the same time out of each other's files.
    const std::filesystem::path folder = testing::TempDir() + "protoc_" + std::to_string(getpid());
    std::filesystem::create_directories(folder);
    google::protobuf::FileDescriptorSet files;
    const google::protobuf::FileDescriptor* file = message.GetDescriptor()->file();
    // Imports go in ahead of the file that uses them. Only direct ones are copied, so an import
    // with imports of its own would not be resolved.
    for (int i = 0; i < file->dependency_count(); ++i) file->dependency(i)->CopyTo(files.add_file());
    file->CopyTo(files.add_file());
    // The unnamed stream closes at the end of the statement, so the file is complete before the
    // command reads it.
    std::ofstream(folder / "set") << files.SerializeAsString();
    std::ofstream(folder / "in") << input;
    // 2>&1 puts protoc's warnings into the same output, where the caller can look for them.
    const std::string command = "cd '" + folder.string() + "' && protoc --descriptor_set_in=set " + way + "=" +
                                message.GetTypeName() + " " + file->name() + " <in >out 2>&1";
    EXPECT_EQ(std::system(command.c_str()), 0);
    std::ifstream out(folder / "out");
    const std::string output(std::istreambuf_iterator<char>(out), {});
    std::filesystem::remove_all(folder);
    return output;
}
}  // namespace

TEST(MessageCodec, WritesWhatTheServersExpect) {
    // Required fields always, in the order of their numbers.
    EXPECT_EQ(Encoded<c2gs_use_item>([](auto& m) { m.set_index(300); }), "08ac0210001800");
    EXPECT_EQ(Encoded<c2gs_login>([](auto&) {}), "080012001a002000");
    // Optional ones only when they differ from their default, which is not always 0.
    EXPECT_EQ(Encoded<c2ls_announcement>([](auto& m) { m.set_version_data(""), m.set_channel_id(0); }), "");
    // level and team_id drop out at -1 because that is their default, while fight, field 3, is
    // written as 0.
    EXPECT_EQ(Encoded<gs2c_friend_update>([](auto& m) { m.set_level(-1), m.set_fight(0), m.set_team_id(-1); }),
              "08001800");
    // Negative numbers take ten bytes, lists are never packed.
    EXPECT_EQ(Encoded<ls2c_hide>([](auto& m) { m.set_hide(-1); }), "08ffffffffffffffffff01");
    // The tag 08 stands before each value, and a 0 in a list is kept. Packed, the same list would
    // be 0a 02 01 00.
    EXPECT_EQ(Encoded<gs2c_reset_task_list>([](auto& m) { m.add_can_accepted_list(1), m.add_can_accepted_list(0); }),
              "08010800");
    // The same holds inside records, single and listed; a required record is written even when nobody filled it.
    EXPECT_EQ(Encoded<gs2c_item_change>([](auto& m) { m.add_changes(); }), "080010001a0408001000");
    EXPECT_THAT(Encoded<accept_task>([](auto&) {}), testing::StartsWith("080012"));
}

TEST(MessageCodec, ReadsWhatIsMissingOrUnknown) {
    gs2c_friend_update friendUpdate;
    friendUpdate.set_online(5);
    // The tag f8 07 is 120 + 7 * 128 = 1016, which is field 127 shifted by three bits with wire
    // type 0. The length 5 is given because the text contains a zero byte.
    ASSERT_TRUE(DecodeMessage(friendUpdate, std::string_view("\x18\x00\xf8\x07\x2a", 5)));  // fight 0, unknown 127: 42
    EXPECT_EQ(friendUpdate.player_id(), 0);
    EXPECT_EQ(friendUpdate.level(), -1);
    EXPECT_EQ(friendUpdate.fight(), 0);
    // The 5 set before is gone: decoding clears the message first, and a field missing from the
    // body reads as its default, here -1.
    EXPECT_EQ(friendUpdate.online(), -1);
    // The required player_id is added in front as 08 00, and the unknown field is written back
    // behind the known ones.
    EXPECT_EQ(Hex(EncodeMessage(friendUpdate)), "08001800f8072a");

    // A tag without its value, and below it a length of 127 with a single byte behind it.
    EXPECT_FALSE(DecodeMessage(friendUpdate, "\x08"));
    EXPECT_FALSE(DecodeMessage(friendUpdate, "\x0a\x7f!"));
}

TEST(MessageCodec, AgreesWithTheProtobufCompiler) {
    c2ls_login_test login;
    login.set_account("勇者");
    login.set_platform_id(300);
    login.set_systemtype(2);
    c2gs_auction_search search;
    // A negative number and a 0 within a list, and below it a very large int64, the smallest int32
    // and a record left empty, are the cases where two encoders would most easily differ.
    for (int id : {7, -7, 0}) search.add_item_data_ids(id);
    gs2c_bag_add_item added;
    added.mutable_add_item()->set_id(int64_t{1} << 62);
    added.mutable_add_item()->add_base()->set_value(std::numeric_limits<int32_t>::min());
    added.mutable_add_item()->add_stones();
    added.mutable_add_item()->set_stars_limit(0);

    for (const Message* message : std::initializer_list<const Message*>{&login, &search, &added}) {
        const std::string body = EncodeMessage(*message);
        const std::string text = Protoc("--decode", *message, body);
        EXPECT_THAT(text, Not(HasSubstr("warning")));  // it warns of missing required fields
        const std::string theirs = Protoc("--encode", *message, text);
        EXPECT_EQ(Hex(theirs), Hex(body));
        const std::unique_ptr<Message> read(message->New());
        ASSERT_TRUE(DecodeMessage(*read, theirs));
        MessageDifferencer differencer;
        // The original still has its required fields unset while the decoded one has them as 0 or
        // empty; a strict comparison would call these different.
        differencer.set_message_field_comparison(MessageDifferencer::EQUIVALENT);  // unset equals default
        EXPECT_TRUE(differencer.Compare(*message, *read)) << text;
    }
    // The required fields nobody set appear as 0 in the compiler's text, which shows that they
    // really are in the body.
    EXPECT_EQ(Protoc("--decode", search, EncodeMessage(search)),
              "item_data_ids: 7\nitem_data_ids: -7\nitem_data_ids: 0\nmin_lv: 0\nmax_lv: 0\nquality: 0\ntype: 0\n"
              "detail_type: 0\nsort_type: 0\n");
}

TEST(MessageCodec, LogTextMasksSecrets) {
    c2gs_use_item use;
    use.set_index(3);
    use.set_num(1);
    // The required type is missing here although EncodeMessage would write it: the log shows the
    // message as it was filled, before it is settled.
    EXPECT_EQ(MessageText(use), "c2gs_use_item : index: 3 num: 1");

    c2ls_register_test account;
    account.set_account("SECRET");
    account.set_sign("SECRET");
    account.set_device_imei("SECRET");
    account.set_idfa("SECRET");
    EXPECT_EQ(MessageText(account), "c2ls_register_test : account: *** sign: *** device_imei: *** idfa: ***");
    c2gs_reconnect reconnect;
    reconnect.set_player_id(12);
    reconnect.set_key(987654321);
    // player_id stays readable; only the listed fields of a listed class are masked, numbers as
    // well as strings.
    EXPECT_EQ(MessageText(reconnect), "c2gs_reconnect : player_id: 12 key: ***");
    gs2c_mail_info mail;
    mail.mutable_mail()->set_id(5);
    mail.mutable_mail()->set_content("SECRET");
    EXPECT_EQ(MessageText(mail), "gs2c_mail_info : mail { id: 5 content: *6 }");
}

TEST(GameCode, NamesItsMessage) {
    // Ids with no class of the same name. The check below works both ways, so an entry has to
    // leave this list once its class exists.
    const std::set<std::string> withoutMessage{"cmd_gs2c_tower_reset", "cmd_gs2c_add_skill",
                                               "cmd_c2gs_get_boss_config_list"};
    const auto* pool = google::protobuf::DescriptorPool::generated_pool();
    constexpr GameCode codes[] = {
#define GAME_CODE(name, id) GameCode::name,
#include "net/game_codes.inc"
#undef GAME_CODE
    };
    for (const GameCode code : codes) {
        const std::string text = ToText(code);
        // The comparison minds upper and lower case, so the ids that begin with CMD_ are passed
        // over.
        if (!text.starts_with("cmd_")) continue;
        const bool found = pool->FindMessageTypeByName("ProtoNetWorkMessage." + text.substr(4));
        // Exactly one of the two may be true: either the class exists or the id is listed as
        // having none.
        EXPECT_NE(found, withoutMessage.contains(text)) << text;
    }
    EXPECT_EQ(ToText(GameCode::cmd_c2gs_use_item), "cmd_c2gs_use_item");
    // A number that is no known id is told as the number itself, so it can still be logged.
    EXPECT_EQ(ToText(static_cast<GameCode>(7)), "7");
}

/*
 * Turns protobuf messages into frame bodies and back, into log lines, and into the ids their
 * frames bear. Encoding works on a copy, in which a recursive walk sets missing required fields
 * and clears optional ones that equal their default, before protobuf writes it. Log lines are made
 * from the message as it stands, through one shared printer that hides chosen fields. Ids are
 * found by comparing class names with id names in a table built on first use.
 */
#include "net/message_codec.h"

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>
#include <google/protobuf/text_format.h>

#include "proto/chat.pb.h"
#include "proto/login.pb.h"
#include "proto/mail.pb.h"
#include "proto/role.pb.h"

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;
using google::protobuf::TextFormat;

namespace {
// The fields of one message class that may need work before it is written; lists of plain values never do.
const std::vector<const FieldDescriptor*>& FieldsToSettle(const Descriptor* type) {
    // Each thread keeps its own map, so no lock is needed. Settle recurses while it loops over a
    // returned list, and the nested call may add types; that is allowed because an unordered_map
    // keeps references to its elements valid when it grows.
    thread_local std::unordered_map<const Descriptor*, std::vector<const FieldDescriptor*>> known;
    const auto [entry, isNew] = known.try_emplace(type);
    if (isNew) {
        for (int i = 0; i < type->field_count(); ++i) {
            const FieldDescriptor* field = type->field(i);
            if (!field->is_repeated() || field->message_type()) entry->second.push_back(field);
        }
    }
    return entry->second;
}

// Setting a field marks it as present even when the value is its default, and presence is what
// makes protobuf write it: an int32 field 1 goes out as 08 00.
void WriteDefault(Message& message, const Reflection& access, const FieldDescriptor* field) {
    switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32: access.SetInt32(&message, field, field->default_value_int32()); break;
        case FieldDescriptor::CPPTYPE_INT64: access.SetInt64(&message, field, field->default_value_int64()); break;
        case FieldDescriptor::CPPTYPE_STRING: access.SetString(&message, field, field->default_value_string()); break;
        default: break;  // the servers know no other types
    }
}

bool IsDefault(const Message& message, const Reflection& access, const FieldDescriptor* field) {
    switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32: return access.GetInt32(message, field) == field->default_value_int32();
        case FieldDescriptor::CPPTYPE_INT64: return access.GetInt64(message, field) == field->default_value_int64();
        case FieldDescriptor::CPPTYPE_STRING: {
            // GetStringReference may need a place to build the string, so scratch has to live
            // until the comparison is done.
            std::string scratch;
            return access.GetStringReference(message, field, &scratch) == field->default_value_string();
        }
        // A set optional field of any other type counts as different from its default and is
        // therefore written.
        default: return false;
    }
}

// protobuf writes exactly the fields that are set, so set those that must go out and clear those that must not.
void Settle(Message& message) {
    const Reflection& access = *message.GetReflection();
    for (const FieldDescriptor* field : FieldsToSettle(message.GetDescriptor())) {
        if (field->is_repeated()) {
            // Counts down from the last element, for three of them 2, 1, 0. The order does not
            // matter, as each record is settled on its own.
            for (int i = access.FieldSize(message, field); i-- > 0;) {
                Settle(*access.MutableRepeatedMessage(&message, field, i));
            }
        } else if (field->message_type()) {
            // MutableMessage creates a record that is not there. That is wanted for a required
            // one, whose own required fields must go out too, but it would add an optional one
            // nobody set, hence the check.
            if (field->is_required() || access.HasField(message, field))
                Settle(*access.MutableMessage(&message, field));
        } else if (field->is_required()) {
            if (!access.HasField(message, field)) WriteDefault(message, access, field);
        } else if (access.HasField(message, field) && IsDefault(message, access, field)) {
            // Cleared, the field reads the same as before but is no longer written.
            access.ClearField(&message, field);
        }
    }
}

// Prints the same three stars for whatever value, so not even its length shows. Only strings and
// int64 are covered; a secret field of another type would need its own override.
struct Mask : TextFormat::FastFieldValuePrinter {
    void PrintString(const std::string&, TextFormat::BaseTextGenerator* out) const override {
        out->PrintLiteral("***");
    }
    void PrintInt64(int64_t, TextFormat::BaseTextGenerator* out) const override { out->PrintLiteral("***"); }
};

// What players write to each other is nobody's business.
struct Length : TextFormat::FastFieldValuePrinter {
    void PrintString(const std::string& text, TextFormat::BaseTextGenerator* out) const override {
        // Counts bytes, not characters: "SECRET" becomes *6, and a Chinese character of three
        // bytes counts as 3.
        out->PrintString("*" + ToText(text.size()));
    }
};

struct LogPrinter : TextFormat::Printer {
    LogPrinter() {
        SetSingleLineMode(true);
        SetUseUtf8StringEscaping(true);
        SetHideUnknownFields(true);  // they may be secret too
        // Masking is tied to the fields of these classes. A new message with a secret has to be
        // added here, or its value appears in the log.
        for (const Descriptor* type :
             {ProtoNetWorkMessage::c2ls_login_test::descriptor(), ProtoNetWorkMessage::c2ls_register_test::descriptor(),
              ProtoNetWorkMessage::ls2c_register_ret::descriptor(),
              ProtoNetWorkMessage::ls2c_sel_gameserver_ret::descriptor(), ProtoNetWorkMessage::c2gs_login::descriptor(),
              ProtoNetWorkMessage::gs2c_reconnect_key::descriptor(),
              ProtoNetWorkMessage::c2gs_reconnect::descriptor()}) {
            // A quick registration's account is the device id; screen_size carries the advertising id.
            for (const char* name : {"sign", "key", "account", "device_imei", "idfa", "screen_size"}) {
                const FieldDescriptor* field = type->FindFieldByName(name);
                // The printer takes ownership of what is registered, so each field gets an object
                // of its own; a shared one would be deleted more than once.
                if (field) RegisterFieldValuePrinter(field, new Mask);
            }
        }
        for (const Descriptor* type : {ProtoNetWorkMessage::c2gs_chat_private_by_name::descriptor(),
                                       ProtoNetWorkMessage::gs2c_chat_private_to_recver::descriptor(),
                                       ProtoNetWorkMessage::gs2c_chat_private_to_sender::descriptor(),
                                       ProtoNetWorkMessage::mail_info::descriptor()}) {
            for (const char* name : {"msg", "title", "content"}) {
                const FieldDescriptor* field = type->FindFieldByName(name);
                if (field) RegisterFieldValuePrinter(field, new Length);
            }
        }
    }
};
}  // namespace

std::string EncodeMessage(const Message& message) {
    // Settle changes what it is given, so it works on a copy and the caller's message keeps its
    // unset fields unset.
    const std::unique_ptr<Message> settled(message.New());
    settled->CopyFrom(message);
    Settle(*settled);
    // The partial form does not insist on required fields, which matters for types that
    // WriteDefault leaves alone.
    return settled->SerializePartialAsString();
}

bool DecodeMessage(Message& message, std::string_view body) {
    // The partial form accepts a body without its required fields; the plain one would report
    // failure.
    return message.ParsePartialFromArray(body.data(), static_cast<int>(body.size()));
}

std::string MessageText(const Message& message) {
    static const LogPrinter printer;
    std::string text;
    printer.PrintToString(message, &text);
    // In single-line mode protobuf puts a space after each field, the last one included.
    if (text.ends_with(' ')) text.pop_back();
    return message.GetDescriptor()->name() + " : " + text;
}

// The classes are spelled less evenly than the ids.
GameCode CodeOf(const google::protobuf::Message& message) {
    // Brings both spellings together: cmd_c2gs_use_item becomes cmdc2gsuseitem, and so does "cmd"
    // followed by the reduced class name c2gs_use_item.
    const auto plain = [](std::string_view name) { return Replace(ToLower(name), "_", ""); };
    static const auto codes = [&] {
        std::unordered_map<std::string, GameCode> made;
#define GAME_CODE(name, id) made.emplace(plain(#name), GameCode::name);
#include "net/game_codes.inc"
#undef GAME_CODE
        // This class and its id have different names, so no reduction would match them; the pair
        // is entered by hand.
        made["cmdgs2ctowerpromote"] = GameCode::cmd_gs2c_tower_get_gift;
        return made;
    }();
    const auto found = codes.find("cmd" + plain(message.GetDescriptor()->name()));
    if (found == codes.end()) throw std::logic_error("no message id for " + message.GetDescriptor()->name());
    return found->second;
}

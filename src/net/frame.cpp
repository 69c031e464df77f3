/*
 * Splits a received byte stream into frames and builds frames for sending.
 */
#include "net/frame.h"

namespace {
uint16_t ReadNumber(std::string_view bytes, std::size_t at) {
    // Without the unsigned casts a byte above 0x7f would extend its sign over the other. The bytes
    // 34 12 give 0x1234.
    return static_cast<uint16_t>(static_cast<uint8_t>(bytes[at]) | static_cast<uint8_t>(bytes[at + 1]) << 8);
}
void AppendNumber(std::string& bytes, std::size_t number) {
    bytes.push_back(static_cast<char>(number & 0xff));
    bytes.push_back(static_cast<char>(number >> 8 & 0xff));
}
}  // namespace

Frame::Next Frame::Take(std::string_view& bytes, Frame& frame) {
    while (bytes.size() >= 2) {
        const std::size_t length = ReadNumber(bytes, 0);
        if (length < 2 || length > kLongest) return Next::Broken;
        // Nothing is removed, so the caller can try again once more bytes are there.
        if (length > bytes.size()) return Next::Incomplete;
        const std::string_view whole = bytes.substr(0, length);
        bytes.remove_prefix(length);
        if (length < kHeadSize) continue;
        frame.id = static_cast<int16_t>(ReadNumber(whole, 2));
        // A view into the caller's buffer, valid only while those bytes stay in place.
        frame.body = whole.substr(kHeadSize);
        return Next::Found;
    }
    return Next::Incomplete;
}

bool Frame::Append(std::string& bytes, int32_t id, std::string_view body) {
    const std::size_t length = body.size() + kHeadSize;
    if (length > kLongest) return false;
    AppendNumber(bytes, length);
    // Only the low 16 bits are kept; -1 becomes ff ff, which Take reads back as -1.
    AppendNumber(bytes, static_cast<std::size_t>(id));
    bytes.append(body);
    return true;
}

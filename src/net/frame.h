#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The frame that carries one message, on both links and in both directions: the length of the whole frame, the
// message's id, the body. Both numbers are 16-bit little-endian.
struct Frame {
    static constexpr std::size_t kHeadSize = 4;
    static constexpr std::size_t kLongest = 32'767;

    int32_t id = 0;
    std::string_view body;

    enum class Next : int8_t { Found, Incomplete, Broken };
    // Takes the next frame off the front of the bytes. Frames too short for an id are skipped; after Broken, a length
    // that cannot be, nothing in the stream can be trusted any longer.
    static Next Take(std::string_view& bytes, Frame& frame);

    // False, with nothing appended, when the body is too long for a frame.
    static bool Append(std::string& bytes, int32_t id, std::string_view body);
};

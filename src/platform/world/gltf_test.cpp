/*
 * Builds tiny binary glTF files in memory and checks that a good one loads while wrong offsets,
 * counts and index types throw. Each case changes one or two numbers of the same triangle.
 */
#include "platform/world/gltf.h"

#include <gmock/gmock.h>

namespace {
// The defaults give a valid file. The offset is text so that it can hold numbers near the top of
// 64 bits.
struct Numbers {
    const char* offset = "0";
    int count = 3;
    int indexKind = 5125;  // whole numbers of four bytes
};

// A model of one triangle: its corners, then their numbers.
std::string Triangle(const Numbers& numbers) {
    std::string json = R"({"asset": {"version": "2.0"}, "scenes": [{"nodes": [0]}], "nodes": [{"mesh": 0}],
        "meshes": [{"primitives": [{"attributes": {"POSITION": 0}, "indices": 1}]}],
        "buffers": [{"byteLength": 48}],
        "bufferViews": [{"buffer": 0, "byteLength": 36}, {"buffer": 0, "byteOffset": 36, "byteLength": 12}],
        "accessors": [{"bufferView": 0, "componentType": 5126, "type": "VEC3", "byteOffset": )" +
                       std::string(numbers.offset) + R"(, "count": )" + ToText(numbers.count) + R"(},
            {"bufferView": 1, "type": "SCALAR", "count": 3, "componentType": )" +
                       ToText(numbers.indexKind) + "}]}";
    // Chunks of a binary glTF must be a multiple of four bytes long, and JSON is filled up with
    // spaces.
    json.resize((json.size() + 3) / 4 * 4, ' ');
    const auto number = [](std::size_t value) {
        const auto narrow = static_cast<uint32_t>(value);
        return std::string(reinterpret_cast<const char*>(&narrow), sizeof(narrow));
    };
    // Three corners of 12 bytes and three indices of 4 make the 48 bytes that the JSON names.
    const std::string data = std::string(36, '\0') + number(0) + number(1) + number(2);
    return "glTF" + number(2) + number(12 + 8 + json.size() + 8 + data.size()) + number(json.size()) + "JSON" + json +
           number(data.size()) + std::string("BIN\0", 4) + data;
}
}  // namespace

TEST(Gltf, NumbersThatLeadOutOfTheFileAreRefused) {
    const auto read = [](const Numbers& numbers) { return [numbers] { GltfFile(Triangle(numbers)); }; };
    const auto isOutside = testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("outside"));
    EXPECT_NO_THROW(read({})());
    // From byte 16 three corners would end at 52, past the 48 there are.
    EXPECT_THAT(read({.offset = "16"}), isOutside);
    // 40 corners of 12 bytes: the end of the last one wraps into the file.
    EXPECT_THAT(read({.offset = "18446744073709551156", .count = 40}), isOutside);
    EXPECT_THROW(read({.indexKind = 5126})(), std::runtime_error);
}

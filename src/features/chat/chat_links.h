#pragma once
#include "features/chat/sms_data.h"
#include "platform/base/math.h"

// A thing or a place that the player puts into his line. In the input it stands as "<name>"; what is sent lets the
// others touch it.
class ChatLink {
public:
    static ChatLink ToItem(int64_t itemId, const std::string& name, int32_t quality, int32_t hotQuality);
    static ChatLink ToPlace(int32_t mapId, const std::string& map, const Vector3& place);

    const std::string& Placeholder() const { return m_placeholder; }
    int64_t ItemId() const { return m_itemId; }  // 0 for a place
    bool StandsIn(std::string_view text) const { return text.find(m_placeholder) != std::string_view::npos; }
    std::string Machining(const std::string& text, ChatChannel_Type channel) const;

private:
    std::string m_placeholder, m_pattern;  // {0}: the channel
    int64_t m_itemId = 0;
};

namespace ChatText {
std::string ForWorld(const std::string& text);  // in the channel's colour
std::string Mask(const std::string& text);      // banned words, but no marks and links
void Follow(const std::string& target);         // a touched link: shows the thing, or walks there
}  // namespace ChatText

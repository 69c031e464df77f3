/*
 * Turns things and places into touchable links, hides banned words, and acts on a link when it is
 * touched. A ChatLink keeps two forms: the placeholder that stands in the input, and a pattern
 * that Machining puts in its stead once the channel is known. The targets written by ToItem and
 * ToPlace are the ones Follow reads back, so the order and the count of their numbers must change
 * on both sides together.
 */
#include "features/chat/chat_links.h"

#include "combat/auto_realize.h"
#include "config/task_tables.h"
#include "features/chat/chat_requests.h"
#include "framework/helpers/helpers.h"
#include "game/game_global_data.h"
#include "platform/base/text.h"
#include "platform/widgets/markup.h"
#include "scene/map_data.h"

ChatLink ChatLink::ToItem(int64_t itemId, const std::string& name, int32_t quality, int32_t hotQuality) {
    ChatLink link;
    link.m_placeholder = "<" + name + ">";
    // Passing "{0}" as the first argument puts the mark back in its own place, so the channel can
    // be filled in later by Machining.
    link.m_pattern =
        Format("[[url={0},{1}]{2}[/url]]", "{0}", itemId, Helpers::GetStringByQuality(name, quality, hotQuality));
    link.m_itemId = itemId;
    return link;
}
ChatLink ChatLink::ToPlace(int32_t mapId, const std::string& map, const Vector3& place) {
    const int32_t x = ToInt(place.x), z = ToInt(place.z);
    ChatLink link;
    link.m_placeholder = Format("<{0}({1},{2})>", map, x, z);
    link.m_pattern = Format("[[url={0},{1},{2},{3}][FFFFFF]{4}({2},{3})[-][/url]]", "{0}", mapId, x, z, map);
    return link;
}

// Replaces the first placeholder only; a text from which the player has deleted it comes back
// unchanged. For the world channel the parts before and after are coloured separately, which
// leaves the link its own colour.
std::string ChatLink::Machining(const std::string& text, ChatChannel_Type channel) const {
    const std::size_t at = text.find(m_placeholder);
    if (at == std::string::npos) return text;
    const auto plain = [&](const std::string& part) {
        return channel == ChatChannel_Type::World ? ChatText::ForWorld(part) : part;
    };
    return plain(text.substr(0, at)) + Format(m_pattern, static_cast<int32_t>(channel)) +
           plain(text.substr(at + m_placeholder.size()));
}

std::string ChatText::ForWorld(const std::string& text) { return text.empty() ? "" : "[b845e3]" + text + "[-]"; }

// What is read counts: marks within a word don't save it, and what only looks like one is text.
std::string ChatText::Mask(const std::string& text) {
    constexpr std::size_t kLongest = 40;
    std::string read;
    std::vector<std::size_t> places;  // of its bytes in the text
    for (std::size_t at = 0; at < text.size();) {
        const std::size_t close = text[at] == '[' ? text.find(']', at) : std::string::npos;
        // A bracketed piece that vanishes when stripped is a mark and is skipped; otherwise the
        // bracket is read as an ordinary character.
        if (close != std::string::npos && StripMarkup(text.substr(at, close + 1 - at)).empty()) {
            at = close + 1;
            continue;
        }
        read += text[at];
        places.push_back(at++);
    }
    std::map<std::size_t, std::string> covers;  // what stands in a byte's place
    for (const KeywordDef& banned : KeywordDefManager::instance().data()) {
        const std::size_t size = banned.m_key.size();
        for (std::size_t found = 0; size > 0 && (found = read.find(banned.m_key, found)) != std::string::npos;) {
            // An empty cover drops the byte, and the first byte then carries all the stars. With
            // "bad" banned, "ba[-]d" is read as "bad" from bytes 0, 1 and 5 and becomes "***[-]".
            for (std::size_t i = 0; i < size; ++i) covers[places[found + i]].clear();
            covers[places[found]] = std::string(std::min<std::size_t>(Utf16Length(banned.m_key), kLongest), '*');
            // Zero bytes of the same length keep the later positions valid and stop another banned
            // word from matching what is already covered.
            read.replace(found, size, size, '\0');
            found += size;
        }
    }
    std::string masked;
    for (std::size_t at = 0; at < text.size(); ++at) {
        const auto cover = covers.find(at);
        masked += cover == covers.end() ? text.substr(at, 1) : cover->second;
    }
    return masked;
}

void ChatText::Follow(const std::string& target) {
    std::vector<int64_t> numbers;
    for (const std::string& part : Split(target, ',')) {
        const auto number = ReadLong(part);
        if (!number) return;
        numbers.push_back(*number);
    }
    // Two numbers are a channel and an item, four are a channel, a map, x and z: "32,10101,17,55"
    // walks to 17, 55 if the player is on map 10101. Other counts do nothing.
    if (numbers.size() == 2) return ChatRequests::LookAtItem(static_cast<int32_t>(numbers[0]), numbers[1]);
    if (numbers.size() != 4) return;
    const int32_t map = GameGlobalData::instance().mapData().m_mapID;
    if (numbers[1] != map) return Helpers::Say("不在当前地图");
    AutoRealize::instance().BeginFindWay({map, {static_cast<float>(numbers[2]), 0, static_cast<float>(numbers[3])}});
}

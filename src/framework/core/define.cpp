#include "framework/core/define.h"

#include <nlohmann/json.hpp>

#include "framework/core/debug_helper.h"
#include "platform/device/files.h"

void Define::ReadSettings() {
    const auto text = Files::Read(Files::ProjectFolder() + "/data/settings.json");
    const auto json = nlohmann::json::parse(text.value_or("{}"), nullptr, false);
    if (!json.is_object()) DebugHelper::LogError(DebugTypeEnum::Start, "data/settings.json is no JSON object");
    const std::pair<const char*, std::string*> settings[] = {{"checkServer", &IP},
                                                             {"clientVersion", &ClientVersion},
                                                             {"shownVersion", &ClientVersionUI},
                                                             {"resourceVersion", &ResourceVersion},
                                                             {"channel", &IssueName}};
    for (const auto& [name, value] : settings) {
        if (json.contains(name) && json[name].is_string()) *value = json[name];
    }
    for (std::string* address : {&ClientVersionCheckWeb, &ResourceVersionCheckWeb, &IPCheckWeb}) {
        *address = Format(*address, IP);
    }
}

#include "framework/core/define.h"

#include <nlohmann/json.hpp>

#include "framework/core/debug_helper.h"
#include "platform/device/files.h"

namespace {
nlohmann::json ReadFile() {
    const auto text = Files::Read(Files::ProjectFolder() + "/data/settings.json");
    auto json = nlohmann::json::parse(text.value_or("{}"), nullptr, false);
    if (json.is_object()) return json;
    DebugHelper::LogError(DebugTypeEnum::Start, "data/settings.json is no JSON object");
    return nlohmann::json::object();
}
}  // namespace

std::string Define::Setting(const std::string& name, std::string otherwise) {
    static const nlohmann::json json = ReadFile();
    const auto found = json.find(name);
    if (found == json.end()) return otherwise;
    return found->is_string() ? found->get<std::string>() : found->dump();
}

void Define::ReadSettings() {
    const nlohmann::json json = ReadFile();
    const std::pair<const char*, std::string*> settings[] = {{"checkServer", &IP},
                                                             {"clientVersion", &ClientVersion},
                                                             {"shownVersion", &ClientVersionUI},
                                                             {"resourceVersion", &ResourceVersion},
                                                             {"channel", &IssueName}};
    for (const auto& [name, value] : settings) {
        if (json.contains(name) && json[name].is_string()) *value = json[name];
    }
    ClientVersionCheckWeb = IP + "/banben/version/index.php";
    ResourceVersionCheckWeb = IP + "/banben/resource/index.php";
    IPCheckWeb = IP + "/banben/login_version/index.php";
}

#include "framework/core/define.h"

#include <nlohmann/json.hpp>

#include "framework/core/changed_settings.h"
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
nlohmann::json& Settings() {
    static nlohmann::json json = ReadFile();
    return json;
}
}  // namespace

std::string Define::Setting(const std::string& name, std::string otherwise) {
    const auto found = Settings().find(name);
    if (found == Settings().end()) return otherwise;
    return found->is_string() ? found->get<std::string>() : found->dump();
}

bool ChangedSettings::Set(const std::string& name, const std::string& value) {
    const auto found = Settings().find(name);
    if (found == Settings().end() || (found->is_boolean() && !ReadBool(value)) ||
        (found->is_number() && !ReadInt(value))) {
        return false;
    }
    *found = value;
    return true;
}

void ChangedSettings::Clear() { Settings() = ReadFile(); }

void Define::ReadSettings() {
    const std::pair<const char*, std::string*> settings[] = {{"checkServer", &IP},
                                                             {"clientVersion", &ClientVersion},
                                                             {"shownVersion", &ClientVersionUI},
                                                             {"resourceVersion", &ResourceVersion},
                                                             {"channel", &IssueName}};
    for (const auto& [name, value] : settings) *value = Setting(name, *value);
    ClientVersionCheckWeb = IP + "/banben/version/index.php";
    ResourceVersionCheckWeb = IP + "/banben/resource/index.php";
    IPCheckWeb = IP + "/banben/login_version/index.php";
}

#pragma once
#include <filesystem>
#include <initializer_list>

#include "platform/assets/assets.h"
#include "platform/device/files.h"

// Small layouts for one test, by their name. Needs a TestClient.
class TestLayouts {
public:
    TestLayouts(std::initializer_list<std::pair<const char*, const char*>> layouts) {
        const std::string folder = Files::PersistentFolder() + "/layouts";
        std::filesystem::create_directories(folder);
        for (const auto& [name, xml] : layouts) Files::Write(folder + "/" + std::string(name) + ".xml", xml);
        AssetStore::Get().AddFolder(folder);
    }
};

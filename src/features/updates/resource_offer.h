#pragma once
#include <optional>
#include <string>
#include <vector>

// What the check server offers in place of built-in files: "version@words for the player@host%file-file;host%file".
struct ResourceOffer {
    struct File {
        std::string name, url;
    };
    std::string version, description;
    std::vector<File> files;

    // None when it is no such offer, or when any name is more than a plain file name with a resource's ending: such a
    // name could lead elsewhere, or could never be used. Hosts are asked as safely as the check server was.
    static std::optional<ResourceOffer> Read(const std::string& text, bool isSecure);
};

// Downloaded files, gathered in a folder of their own until all of them are whole.
namespace UpdateFiles {
std::string Folder();
std::string PathOf(const std::string& name);
// Nothing that can't be read takes the place of what can. Names the broken ones.
std::vector<std::string> Broken(const std::vector<std::string>& names);
bool TakeTheirPlaces(const std::vector<std::string>& names);  // the list that tells of them last
}  // namespace UpdateFiles

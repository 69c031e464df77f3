#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Texts and numbers kept between runs. Changes reach the disk with Flush, at the latest when the client ends; what
// another client wrote meanwhile stays.
namespace Preferences {
bool Has(const std::string& key);
std::string GetText(const std::string& key, std::string otherwise = {});
int32_t GetInt(const std::string& key, int32_t otherwise = 0);
void Set(const std::string& key, std::string text);
void Set(const std::string& key, int32_t number);
// Written at once: what would cost the player something if a client that is killed forgot it.
void Keep(const std::string& key, std::string text);
std::vector<std::string> Keys();
void Delete(const std::string& key);
void DeleteAll();
// True when everything is written. A failure leaves the old file whole.
bool Flush();
}  // namespace Preferences

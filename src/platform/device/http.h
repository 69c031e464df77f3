#pragma once
#include <string>
#include <utility>
#include <vector>

#include "platform/base/callback.h"

struct HttpReply {
    std::string error;   // why nothing came through; empty after any answer of the server
    int32_t status = 0;  // 200, 404 …
    std::string body;
};

// Web requests. Each is answered exactly once, on the main thread in a later frame, at the latest when its time is
// over. A request whose answer's target is gone is given up and not answered.
namespace Http {
inline std::string authorities;  // a file of those whose certificates count, in place of the system's

using Answer = Callback<void(HttpReply)>;
using Form = std::vector<std::pair<std::string, std::string>>;

// Told once a frame while a body comes in: the bytes so far and in all, the latter 0 while unknown.
using Progress = Callback<void(int64_t, int64_t)>;

// Gives up after so many seconds; without them only when nothing comes for long.
void Get(const std::string& url, Answer answer, Progress progress = nullptr, float seconds = 0);
void Post(const std::string& url, const Form& form, Answer answer);
void PostText(const std::string& url, std::string body, Answer answer);
std::string Escaped(const std::string& text);  // as a value of an address
// Streams the body into the file, which appears only once it is whole.
void Download(const std::string& url, const std::string& file, Answer answer, Progress progress = nullptr);
}  // namespace Http

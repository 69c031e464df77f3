/*
 * Runs web requests on one curl multi handle that a frame hook drives, so nothing here blocks or
 * needs a lock. Get, PostText and Download each build a Request with Make, add what is their own
 * and hand it to Start, which puts it among the running ones. Once a frame Update drops requests
 * whose answer has no target left, answers those that have ended, and only then lets curl move the
 * others on and tells their progress. Curl holds plain pointers into a Request, so it must stay at
 * its address until Take has removed it from the multi handle.
 */
#include "platform/device/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <memory>

#include "platform/objects/loop.h"

namespace {
constexpr long kConnectSeconds = 10;
// Used with a limit of 1 byte a second: a transfer that stays slower than that for 15 seconds is
// given up.
constexpr long kSilentSeconds = 15;  // large files may take long, but not without a byte
// 16 MiB, for bodies kept in memory only; a download goes to its file and has no such bound.
constexpr std::size_t kMostInMemory = 16 << 20;

// Owned through a unique_ptr and never copied: curl keeps its address as the write target, and the
// running list may move its elements.
struct Request {
    CURL* curl = curl_easy_init();
    // The body of a post. Curl doesn't copy it, so it must live and stay unchanged as long as the
    // transfer.
    std::string form;
    HttpReply reply;
    Http::Answer answer;
    Http::Progress progress;
    std::string file;
    // Open only while a download runs; null for bodies in memory, after KeepFile, or when the file
    // couldn't be opened.
    FILE* part = nullptr;

    Request() = default;
    Request(const Request&) = delete;
    // A download that is dropped or fails still has its part open here, so the unfinished file
    // goes with it. After KeepFile the part is null and the finished file is left alone.
    ~Request() {
        curl_easy_cleanup(curl);
        if (!part) return;
        std::fclose(part);
        std::remove(PartName().c_str());
    }
    std::string PartName() const { return file + ".part"; }
    // Closing comes before renaming, since buffered bytes may fail to be written only then. Just a
    // 200 gives the file its real name: the page of a 404 was written to the part too, and is
    // removed. A part that could not be opened ends as an error here even if the body was empty.
    void KeepFile() {
        const bool isWritten = part && std::fclose(std::exchange(part, nullptr)) == 0;
        std::error_code error;
        if (isWritten && reply.status == 200)
            std::filesystem::rename(PartName(), file, error);
        else
            std::filesystem::remove(PartName(), error);
        if (!isWritten || error) reply.error = "the file cannot be written: " + file;
    }
};

struct Requests {
    CURLM* multi = nullptr;
    std::vector<std::unique_ptr<Request>> running;
};
// Allocated once and never freed, so that it outlasts static objects that are destroyed at exit.
Requests& All() {
    static auto* requests = new Requests;
    return *requests;
}

// Curl ends the transfer with a write error when this returns less than it was given. That is how
// a full disk, a part that isn't open and a body over the limit all become a failed request.
std::size_t TakeBody(char* bytes, std::size_t size, std::size_t count, void* target) {
    auto& request = *static_cast<Request*>(target);
    if (!request.file.empty()) return request.part ? std::fwrite(bytes, size, count, request.part) : 0;
    if (request.reply.body.size() + size * count > kMostInMemory) return 0;
    request.reply.body.append(bytes, size * count);
    return size * count;
}

std::unique_ptr<Request> Make(const std::string& url, Http::Answer answer) {
    auto request = std::make_unique<Request>();
    request->answer = std::move(answer);
    CURL* curl = request->curl;
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // Whoever was asked safely may not lead elsewhere.
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, url.starts_with("https://") ? "https" : "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    // Replaces curl's default list of authorities rather than adding to it.
    if (!Http::authorities.empty()) curl_easy_setopt(curl, CURLOPT_CAINFO, Http::authorities.c_str());
    curl_easy_setopt(curl, CURLOPT_ACCEPT_ENCODING, "");
    // Keeps curl from using signals for its timeouts, which would disturb a program with several
    // threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &TakeBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, request.get());
    return request;
}

void Start(std::unique_ptr<Request> request) {
    Requests& all = All();
    if (!all.multi) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        all.multi = curl_multi_init();
    }
    // Only registers the transfer; it moves with the next curl_multi_perform in Update.
    curl_multi_add_handle(all.multi, request->curl);
    all.running.push_back(std::move(request));
}

// Hands over ownership. The handle leaves the multi handle here, because the Request's destructor
// cleans it up, and that must not happen while it is still attached.
std::unique_ptr<Request> Take(std::size_t index) {
    Requests& all = All();
    auto request = std::move(all.running[index]);
    all.running.erase(all.running.begin() + static_cast<std::ptrdiff_t>(index));
    curl_multi_remove_handle(all.multi, request->curl);
    return request;
}

// The status stays 0 when no response came. An answer such as 404 is no error to curl, so the
// error text stays empty and the caller has to look at the status.
void Finish(Request& request, CURLcode result) {
    long status = 0;
    curl_easy_getinfo(request.curl, CURLINFO_RESPONSE_CODE, &status);
    request.reply.status = static_cast<int32_t>(status);
    if (result != CURLE_OK)
        request.reply.error = curl_easy_strerror(result);
    else if (!request.file.empty())
        request.KeepFile();
    Guard("Http", [&] { request.answer(request.reply); });
}

void TellProgress(const Request& request) {
    curl_off_t done = 0, all = 0;
    curl_easy_getinfo(request.curl, CURLINFO_SIZE_DOWNLOAD_T, &done);
    curl_easy_getinfo(request.curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &all);
    // Curl gives -1 for a length that it doesn't know, which becomes 0.
    Guard("Http", [&] { request.progress(done, std::max<curl_off_t>(all, 0)); });
}

// What has ended is told before the transfers go on, so that no answer comes in the frame of its request.
void Update() {
    Requests& all = All();
    // Also keeps a null multi handle from curl, as it is made only with the first request.
    if (all.running.empty()) return;
    // Backwards, so that erasing one doesn't skip its neighbour. The result of Take is discarded,
    // which destroys the request at once.
    for (std::size_t i = all.running.size(); i-- > 0;) {
        if (!all.running[i]->answer.IsAlive()) Take(i);
    }
    // Gathered first and answered afterwards: an answer may start new requests and so change the
    // list that is searched here.
    std::vector<std::pair<std::unique_ptr<Request>, CURLcode>> ended;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(all.multi, &left)) {
        // Copied before Take, since removing the handle makes the message invalid.
        const CURLcode result = message->data.result;
        const auto found = std::find_if(all.running.begin(), all.running.end(),
                                        [&](const auto& each) { return each->curl == message->easy_handle; });
        ended.emplace_back(Take(static_cast<std::size_t>(found - all.running.begin())), result);
    }
    for (auto& [request, result] : ended) Finish(*request, result);
    int running = 0;
    curl_multi_perform(all.multi, &running);
    // By index and with the size read anew, because a progress callback may start a request and
    // make the list grow.
    for (std::size_t i = 0; i < all.running.size(); ++i) {
        if (all.running[i]->progress) TellProgress(*all.running[i]);
    }
}
const FrameHook kUpdate(FrameMoment::Answers, &Update);
}  // namespace

void Http::Get(const std::string& url, Answer answer, Progress progress, float seconds) {
    auto request = Make(url, std::move(answer));
    // Seconds become milliseconds, 2.5 giving 2500. For curl 0 means no limit on the whole
    // transfer, so then only the limits set in Make apply.
    curl_easy_setopt(request->curl, CURLOPT_TIMEOUT_MS, static_cast<long>(seconds * 1000));
    request->progress = std::move(progress);
    Start(std::move(request));
}

void Http::Post(const std::string& url, const Form& form, Answer answer) {
    std::string text;
    // Names and values are escaped one by one, so that a & or = inside them doesn't split the
    // form: a = "x&y" and b = "1" give a=x%26y&b=1.
    for (const auto& [name, value] : form) {
        text += (text.empty() ? "" : "&") + Escaped(name) + "=" + Escaped(value);
    }
    PostText(url, std::move(text), std::move(answer));
}

void Http::PostText(const std::string& url, std::string body, Answer answer) {
    auto request = Make(url, std::move(answer));
    // Moved to its final place before curl gets the pointer. The size is given as well, so a zero
    // byte doesn't cut the body short.
    request->form = std::move(body);
    curl_easy_setopt(request->curl, CURLOPT_POSTFIELDS, request->form.c_str());
    curl_easy_setopt(request->curl, CURLOPT_POSTFIELDSIZE, static_cast<long>(request->form.size()));
    Start(std::move(request));
}

std::string Http::Escaped(const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size()));
    std::string copy = escaped ? escaped : "";
    curl_free(escaped);
    return copy;
}

void Http::Download(const std::string& url, const std::string& file, Answer answer, Progress progress) {
    auto request = Make(url, std::move(answer));
    // A file name that is set makes TakeBody write to the part and Finish call KeepFile.
    request->file = file;
    curl_easy_setopt(request->curl, CURLOPT_ACCEPT_ENCODING, nullptr);  // so that it is as long as announced
    request->progress = std::move(progress);
    std::error_code error;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), error);
    // A failure isn't told here: the request still starts, and its answer brings the error in a
    // later frame.
    request->part = std::fopen(request->PartName().c_str(), "wb");
    Start(std::move(request));
}

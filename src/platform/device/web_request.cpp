/*
 * Fetches a file or a web address and keeps the outcome for its WebRequest. The constructor either
 * queues a file, which is read at the next Answers moment of the frame, or hands the address to
 * Http. Both ways end in a Fetch whose isDone is set last, after bytes, error and sizes.
 */
#include "platform/device/web_request.h"

#include "platform/device/files.h"
#include "platform/device/http.h"
#include "platform/objects/loop.h"

struct WebRequest::Fetch : Tracked {
    std::string address, error, bytes;
    int64_t size = 0, received = 0;
    bool isDone = false;

    void ReadFile() {
        auto read = Files::Read(address.substr(std::string_view("file://").size()));
        if (read)
            bytes = std::move(*read);
        else
            error = "there is no such file";
        size = received = static_cast<int64_t>(bytes.size());
        isDone = true;
    }
    void TakeReply(HttpReply reply) {
        error = std::move(reply.error);
        // An error of the transfer goes before the status. The body is taken over in either case,
        // so Bytes may hold the server's error page.
        if (error.empty() && reply.status != 200) error = "the server answers " + std::to_string(reply.status);
        bytes = std::move(reply.body);
        size = received = static_cast<int64_t>(bytes.size());
        isDone = true;
    }
    void TakeProgress(int64_t soFar, int64_t all) {
        received = soFar;
        size = all;
    }
    static std::vector<std::weak_ptr<Fetch>>& Files() {
        // Never freed, so that it is still there while other statics are being destroyed.
        static auto* waiting = new std::vector<std::weak_ptr<Fetch>>;
        return *waiting;
    }
    static void ReadFiles() {
        // The list is swapped for an empty one first, so a file is read once. The pointers are
        // weak: a request destroyed meanwhile is skipped.
        for (const auto& waiting : std::exchange(Files(), {})) {
            if (const auto fetch = waiting.lock()) fetch->ReadFile();
        }
    }
};

WebRequest::WebRequest(const std::string& address) : m_fetch(std::make_shared<Fetch>()) {
    // Static, so that the hook is set up once, by the first request.
    static const FrameHook kAnswers(FrameMoment::Answers, &Fetch::ReadFiles);
    m_fetch->address = address;
    if (address.starts_with("file://")) {
        Fetch::Files().push_back(m_fetch);
    } else {
        Http::Get(address, Callback(m_fetch.get(), &Fetch::TakeReply), Callback(m_fetch.get(), &Fetch::TakeProgress));
    }
}
WebRequest::~WebRequest() = default;

bool WebRequest::IsDone() const { return m_fetch->isDone; }
const std::string& WebRequest::Error() const { return m_fetch->error; }
const std::string& WebRequest::Bytes() const { return m_fetch->bytes; }
int64_t WebRequest::Size() const { return m_fetch->size; }
int64_t WebRequest::Received() const { return m_fetch->received; }

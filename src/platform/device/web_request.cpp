#include "platform/device/web_request.h"

#include "platform/device/files.h"
#include "platform/objects/loop.h"

struct WebRequest::Fetch {
    std::string address, error, bytes;
    int64_t size = 0;
    bool isDone = false;

    void ReadFile() {
        auto read = Files::Read(address.substr(std::string_view("file://").size()));
        if (read)
            bytes = std::move(*read);
        else
            error = "there is no such file";
        size = static_cast<int64_t>(bytes.size());
        isDone = true;
    }
    static std::vector<std::weak_ptr<Fetch>>& Files() {
        static auto* waiting = new std::vector<std::weak_ptr<Fetch>>;
        return *waiting;
    }
    static void ReadFiles() {
        for (const auto& waiting : std::exchange(Files(), {})) {
            if (const auto fetch = waiting.lock()) fetch->ReadFile();
        }
    }
};

WebRequest::WebRequest(const std::string& address) : m_fetch(std::make_shared<Fetch>()) {
    static const FrameHook kAnswers(FrameMoment::Answers, &Fetch::ReadFiles);
    m_fetch->address = address;
    Fetch::Files().push_back(m_fetch);
}
WebRequest::~WebRequest() = default;

bool WebRequest::IsDone() const { return m_fetch->isDone; }
const std::string& WebRequest::Error() const { return m_fetch->error; }
const std::string& WebRequest::Bytes() const { return m_fetch->bytes; }
int64_t WebRequest::Size() const { return m_fetch->size; }
int64_t WebRequest::Received() const { return static_cast<int64_t>(m_fetch->bytes.size()); }

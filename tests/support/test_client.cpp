/*
 * Sets the client up for one test, steps it, plays its server and takes it down again. The
 * constructor clears what earlier tests left behind and then puts in links that claim to be
 * connected and store each message in g_sent. Receive() brings messages in from the other side
 * through the codec and the processer, and TakeSent() picks stored ones out. Managers, clock,
 * folder and g_sent are shared by the whole process, so only one TestClient may live at a time.
 */
#include "support/test_client.h"

#include <stdlib.h>

#include <filesystem>

#include "framework/core/changed_settings.h"
#include "framework/time/server_clock.h"
#include "game/user_data.h"
#include "net/message_codec.h"
#include "net/message_processer.h"
#include "net/network_helper.h"
#include "net/servers.h"
#include "platform/assets/assets.h"
#include "platform/device/files.h"
#include "platform/device/host.h"
#include "platform/device/http.h"
#include "platform/device/preferences.h"
#include "platform/draw/picture.h"
#include "platform/objects/clock.h"
#include "platform/objects/loop.h"
#include "support/sample_world.h"

namespace {
constexpr float kFrame = 1.0f / 30.0f;
// In microseconds; ServerClock below gets the same moment divided by 1000, in milliseconds.
constexpr int64_t kStart = 1'700'000'000'000'000;  // a Tuesday evening

struct SentMessage {
    std::string type;
    std::string body;
};
std::vector<SentMessage> g_sent;

// Stands in the place of a link that is up, and keeps what is sent.
template <class Connection>
struct RecordedLink : Connection {
    RecordedLink() : Connection("", 0) {}
    bool IsConnected() const override { return true; }
    void Send(const google::protobuf::Message& message, GameCode) override {
        // Encoded at once, so what is kept doesn't change if the sender goes on using its message.
        g_sent.push_back({message.GetDescriptor()->name(), EncodeMessage(message)});
    }
    void ImmediatelySend(const google::protobuf::Message& message, GameCode id) override { Send(message, id); }
};
}  // namespace

TestClient::TestClient() {
    Picture::SkipFrames();  // once a test has drawn, the rest would take ten times as long
    // Comes before the loading: LoadSampleWorld() works only the first time, and later clients
    // rely on the tables it told SingleInstances to keep.
    SingleInstances::EmptyAll();
    ChangedSettings::Clear();
    Host::platform = PlatformKind::Desktop;
    Host::SetServices(nullptr);
    Http::authorities.clear();
    LoadSampleWorld();
    NetworkHelper::Targets() = {};
    UserData().SetUserId(0);  // which all sessions of a run share
    g_sent.clear();
    MapServer::instance().UseConnection(std::make_shared<RecordedLink<MapServerConnection>>());
    GlobalServer::instance().UseConnection(std::make_shared<RecordedLink<GlobalServerConnection>>());
    std::string folder = std::filesystem::temp_directory_path() / "client_test_XXXXXX";
    // mkdtemp() writes the final name over the X's in the string itself, so the folder is known
    // only after the call.
    if (mkdtemp(folder.data())) Files::SetPersistentFolder(folder);
    Clock::SetNow(kStart);
    Clock::SetZoneOffset(8 * 3600);
    ServerClock::Set(kStart / 1000);
}

TestClient::~TestClient() {
    Loop::Get().Close();
    MapServer::instance().DisConnect();
    GlobalServer::instance().DisConnect();
    SocketClientConnection::WaitForThreads(std::chrono::seconds(2));
    Clock::UseMachineTime();
    // The next calls still ask for the folder's name, so it is reset last. The error code keeps a
    // failed removal from throwing out of the destructor.
    AssetStore::Get().RemoveFolder(Files::PersistentFolder());
    std::error_code error;
    std::filesystem::remove_all(Files::PersistentFolder(), error);
    Files::SetPersistentFolder({});
}

void TestClient::Advance(float seconds) {
    // Whole frames, then a shorter one for the rest: 0.05 s makes a step of 0.033 and one of
    // 0.017. A remainder below 0.0001 is only rounding and gets no frame.
    for (float left = seconds; left > 1e-4f; left -= kFrame) Loop::Get().Step(std::min(left, kFrame));
}

void TestClient::ForgetUnwritten() {
    const std::string folder = Files::PersistentFolder();
    // A question asked while another folder is set makes the preferences let go of what they hold
    // in memory; afterwards they have to read the real folder again.
    Files::SetPersistentFolder(folder + "/elsewhere");
    Preferences::Has("");
    Files::SetPersistentFolder(folder);
}

void TestClient::Receive(const google::protobuf::Message& message) {
    for (const MessageBuilder* each : MessageBuilder::All()) {
        if (each->Example().GetDescriptor() != message.GetDescriptor()) continue;
        MessageLink::Messages messages;
        messages.emplace_back(*each);
        // The message takes the way over its bytes, as one from the server would, so the handler
        // gets a separate copy.
        if (!DecodeMessage(*messages.back().m_ProtoObj, EncodeMessage(message))) {
            throw std::logic_error("the message does not decode");
        }
        MessageProcesser::instance().AddMessages(std::make_shared<MessageLink>(), std::move(messages));
        MessageProcesser::instance().Update();
        return;
    }
    throw std::logic_error("nobody handles " + message.GetDescriptor()->name());
}

bool TestClient::TakeSent(google::protobuf::Message& message) {
    const std::string& type = message.GetDescriptor()->name();
    // The oldest of this type is taken; messages of other types stay in their order.
    const auto found = std::find_if(g_sent.begin(), g_sent.end(), [&](const SentMessage& s) { return s.type == type; });
    if (found == g_sent.end()) return false;
    if (!DecodeMessage(message, found->body)) throw std::logic_error(type + " does not decode");
    g_sent.erase(found);
    return true;
}

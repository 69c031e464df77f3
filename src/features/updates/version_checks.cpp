/*
 * Asks the check server what the client needs before the log-in. CheckVersion fetches the login
 * address, then asks about the client's version; from there the way leads to a newer package or on
 * to CheckResourceVersion, which ends in new resources or in the finish. Replies and clicks leave
 * their result in members, and Update reads these to change the state, since it is handed the
 * InitStatesData that this takes. A failed request ends in a hint whose one button quits.
 */
#include "features/updates/version_checks.h"

#include "features/updates/downloads.h"
#include "framework/core/debug_helper.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "net/network_helper.h"
#include "platform/device/host.h"
#include "platform/objects/loop.h"
#include "platform/widgets/markup.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kQuit = 70002, kSure = 70001, kChecks = 10099;

// A page sent with status 404 counts as a failure too, so its text is never taken for an answer.
bool IsFailure(const HttpReply& reply) {
    if (DebugHelper::ShowLog()) {
        DebugHelper::Log(DebugTypeEnum::ResourseLog, "www.text " + (reply.error.empty() ? reply.body : reply.error));
    }
    return !reply.error.empty() || reply.status != 200;
}
void Quit() { Loop::Get().Quit(); }
void Refuse(const std::string& text) {
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, text, Helpers::Language(kQuit), &Quit);
}
void Offer(const std::string& text, Callback<void()> take) {
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Question, text, Helpers::Language(kQuit), &Quit,
                                                          Helpers::Language(kSure), std::move(take));
}
// Channel and platform go with each question, after its own fields.
void Ask(const std::string& address, Http::Form more, Http::Answer answer) {
    more.insert(more.end(), {{Define::ChannelKey, Define::IssueName}, {Define::PlatformKey, Define::PlatformValue}});
    Http::Post(address, more, std::move(answer));
}

// A desktop's client can't install itself anew: the player does, from the page or at least with its address.
void Leave(const std::string& page) {
    // The address joins the text only if the page couldn't be opened.
    const std::string address = Host::OpenWebAddress(page) ? "" : "\n" + Literal(page);
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(10097) + address,
                                                          Helpers::Language(kSure), &Quit);
}
}  // namespace

// ---- The client

void CheckVersion::Enter(InitStatesData& data) {
    data.m_splash->SetPre(0.6f);
    data.m_splash->SetText(Helpers::Language(kChecks));
    Ask(Define::IPCheckWeb, {{Define::VerKey, Define::ClientVersion}}, Callback(this, &CheckVersion::TakeAddress));
}

void CheckVersion::TakeAddress(HttpReply reply) {
    const auto parts = Split(Trim(reply.body), ':');
    const auto port = parts.size() > 1 ? ReadInt(parts[1]) : std::nullopt;
    if (IsFailure(reply) || !port) return Refuse("检测版本出现错误，请检查网络尝试重新进入游戏");
    NetworkHelper::Targets().login = {parts[0], *port};
    Ask(Define::ClientVersionCheckWeb, {{Define::VerKey, Define::ClientVersion}},
        Callback(this, &CheckVersion::TakeVersion));
}

void CheckVersion::TakeVersion(HttpReply reply) {
    constexpr int32_t kNewer = 900322;
    if (IsFailure(reply)) return Refuse("检测版本出现错误，请尝试重新进入游戏");
    const std::string page(Trim(reply.body));
    // An address in the reply means a newer package, so a plain 1 lets the client go on.
    m_bSuc = page.find("http") == std::string::npos;
    if (m_bSuc) return;
    Offer(Helpers::Language(kNewer), {this, [this, page] {
                                          if (!Host::HasServices()) return Leave(page);
                                          // Only an address, and none less safe than the server that names it.
                                          const bool isSafe = Define::ClientVersionCheckWeb.starts_with("https://");
                                          // Finding http somewhere was enough to ask the player,
                                          // but here the address must begin with it. With an https
                                          // check server, an http page is refused.
                                          if (!page.starts_with(isSafe ? "https://" : "http"))
                                              return Refuse("检测版本出现错误，请尝试重新进入游戏");
                                          UICommonHint::Close();
                                          m_url = page;
                                      }});
}

void CheckVersion::Update(InitStatesData& data) {
    constexpr int32_t kWait = 10097;
    if (m_bSuc) return data.Next<CheckResourceVersion>();
    // Empty until the player has agreed, so the state waits here.
    if (m_url.empty()) return;
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, Helpers::Language(kWait),
                                                          Helpers::Language(kSure), &UICommonHint::Close);
    data.Next<DowloadNewApk>(m_url);
}

// ---- Its resources

void CheckResourceVersion::Enter(InitStatesData& data) {
    data.m_splash->SetPre(0.7f);
    data.m_splash->SetText(Helpers::Language(kChecks));
    // Here the version key carries the resources' version and vers the client's, whereas
    // CheckVersion sends the client's under the version key.
    Ask(Define::ResourceVersionCheckWeb,
        {{Define::VerKey, LocallySaveFile::instance().m_resourceVersion}, {"vers", Define::ClientVersion}},
        Callback(this, &CheckResourceVersion::TakeOffer));
}

void CheckResourceVersion::TakeOffer(HttpReply reply) {
    constexpr int32_t kNewer = 900323;
    if (IsFailure(reply)) return Refuse("检测版本出现错误，请检查网络尝试重新进入游戏");
    const std::string text(Trim(reply.body));
    LocallySaveFile& save = LocallySaveFile::instance();
    // 0 is logged, but then goes the same way as other text that is no offer: Read gives none and
    // the start goes on.
    if (text == "0") DebugHelper::LogError(DebugTypeEnum::ResourseLog, "没有配置资源");
    std::optional<ResourceOffer> offer =
        ResourceOffer::Read(text, Define::ResourceVersionCheckWeb.starts_with("https://"));
    // Whatever can't be used must not keep the player out.
    m_bSuc = !offer || offer->version == save.m_resourceVersion;
    if (m_bSuc) return;
    // Finished files belong to one version: with 5 half fetched, an offer of 5 goes on from there,
    // while 6 starts with an empty list.
    if (save.m_downloadResourceVersion != offer->version) save.m_downloadFinishResourceList.clear();
    save.m_downloadResourceVersion = offer->version;
    save.Save();
    Offer(Helpers::Language(kNewer) + Literal(offer->description), {this, [this, offer] {
                                                                        UICommonHint::Close();
                                                                        m_offer = offer;
                                                                        m_bSuc = true;
                                                                    }});
}

void CheckResourceVersion::Update(InitStatesData& data) {
    // m_offer is set only when the player agrees, just before m_bSuc, so without it there was
    // nothing to fetch.
    if (!m_bSuc) return;
    if (m_offer)
        data.Next<DownloadNewResource>(m_offer->files);
    else
        data.Finish();
}

/*
 * Carries out the two updates the version checks can lead to. DowloadNewApk fetches a package,
 * measures it against the announced length and hands it over for installing; after a failure the
 * player may quit or try again. DownloadNewResource is driven by Update: flags set by the HTTP
 * callback and the hint's button tell it to fetch the next file, settle or finish. The local save
 * remembers which files have come, so a later start can go on from there.
 */
#include "features/updates/downloads.h"

#include <filesystem>

#include "framework/helpers/helpers.h"
#include "game/local_save.h"
#include "platform/device/files.h"
#include "platform/device/host.h"
#include "platform/objects/loop.h"
#include "ui/ui_common_hint.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"

namespace {
constexpr int32_t kQuit = 70002;

std::vector<std::string>& Finished() { return LocallySaveFile::instance().m_downloadFinishResourceList; }
void Quit() { Loop::Get().Quit(); }
}  // namespace

// ---- A newer package

void DowloadNewApk::Enter(InitStatesData& data) {
    m_splash = data.m_splash;
    Ask();
}

void DowloadNewApk::Ask() {
    const std::string folder = Files::PersistentFolder() + "/UpdateApk";
    std::error_code error;
    std::filesystem::remove_all(folder, error);  // a link in it goes, not what it leads to
    m_file = folder + "/client.apk";             // whatever the address ends in
    m_TotalBytes = 0;
    // A new owner for each try ends the earlier transfer, and the 0 above makes TellProgress check
    // the space again.
    m_transfer = std::make_unique<Tracked>();
    Http::Download(m_url, m_file, {m_transfer.get(), [this](const HttpReply& reply) { Finish(reply); }},
                   {m_transfer.get(), [this](int64_t done, int64_t all) { TellProgress(done, all); }});
}

void DowloadNewApk::TellProgress(int64_t done, int64_t all) {
    constexpr int64_t kSpared = 50 << 20;
    if (all <= 0) return;
    // Checked only at the first report with a length. With 0 of 20 MiB done and 50 MiB spared, 70
    // MiB free are still too few.
    if (m_TotalBytes == 0 && Files::FreeSpace() <= all - done + kSpared) {
        UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice, "磁盘空间不足,请清理磁盘",
                                                              Helpers::Language(kQuit), &Quit);
        return m_transfer.reset();
    }
    m_TotalBytes = all;
    m_splash->SetText(Format("下载最新安装包: {0}kb/{1}kb", done / 1000, all / 1000));
    m_splash->SetPre(static_cast<float>(done) / static_cast<float>(all));
}

void DowloadNewApk::Finish(HttpReply reply) {
    std::error_code error;
    const auto size = static_cast<int64_t>(std::filesystem::file_size(m_file, error));
    // Without an announced length nobody knows whether it is whole.
    const bool isWhole =
        reply.error.empty() && reply.status == 200 && !error && m_TotalBytes > 0 && size == m_TotalBytes;
    // The game quits only once the installer has taken the file; a refusal leads to the same
    // question as a broken download.
    if (isWhole && Host::InstallPackage(m_file)) return Quit();
    UIHelper::ShowQuitOrRetry("安装包下载失败", {this, [this] {
                                                     UICommonHint::Close();
                                                     Ask();
                                                 }});
}

// ---- New resources

void DownloadNewResource::Enter(InitStatesData& data) {
    m_splash = data.m_splash;
    m_splash->SetPre(0.8f);
}

void DownloadNewResource::Update(InitStatesData& data) {
    // exchange clears a flag, so its step runs once. With two files Push runs three times, the
    // third only marking the end, and the Update after that settles; if this fails, nothing more
    // happens until the hint is confirmed.
    if (m_isTold) return data.Finish();
    if (std::exchange(m_isOver, false)) return Settle(data);
    if (std::exchange(m_bNext, false)) Push();
}

void DownloadNewResource::Push() {
    m_splash->SetText(Format("下载 {0}/{1}", m_index, m_files.size()));
    if (m_index == m_files.size()) {
        m_isOver = true;
        return;
    }
    const ResourceOffer::File& file = m_files[m_index++];
    // The note in the save isn't enough: a file that was moved to its place or deleted is missing
    // here and must come again.
    const bool isThere =
        std::ranges::count(Finished(), file.name) > 0 && std::filesystem::exists(UpdateFiles::PathOf(file.name));
    m_bNext = isThere;
    if (!isThere)
        Http::Download(file.url, UpdateFiles::PathOf(file.name), Callback(this, &DownloadNewResource::Fetched));
}

// What didn't come is left out of the finished ones: the next start fetches it.
void DownloadNewResource::Fetched(HttpReply reply) {
    // Push has already moved m_index on, so the file just fetched is the one before it. Saving at
    // once keeps the note if the game stops midway.
    if (reply.error.empty() && reply.status == 200) {
        Finished().push_back(m_files[m_index - 1].name);
        LocallySaveFile::instance().Save();
    }
    m_bNext = true;
}

void DownloadNewResource::Settle(InitStatesData& data) {
    std::vector<std::string> names;
    for (const ResourceOffer::File& file : m_files) names.push_back(file.name);
    const std::vector<std::string> broken = UpdateFiles::Broken(names);
    LocallySaveFile& save = LocallySaveFile::instance();
    // The version in use changes only after the files have moved. The finished list is emptied
    // then, as it belonged to that download.
    if (broken.empty() && UpdateFiles::TakeTheirPlaces(names)) {
        save.m_resourceVersion = std::exchange(save.m_downloadResourceVersion, {});
        Finished().clear();
        save.Save();
        return data.Start();
    }
    // Only the broken files lose their note; whole ones still in the folder aren't fetched again
    // at the next start.
    std::erase_if(Finished(), [&](const std::string& name) { return std::ranges::count(broken, name) > 0; });
    save.Save();
    // The log-in comes once he has read it: it clears the screen.
    UIManager::instance().OpenUI<UICommonHint>()->SetHint(HintType::Notice,
                                                          "新资源没有下载完整，先用现有的资源进入游戏",
                                                          UIHelper::GetOkWord(), {this, [this] {
                                                                                      UICommonHint::Close();
                                                                                      m_isTold = true;
                                                                                  }});
}

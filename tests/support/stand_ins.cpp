/*
 * Surrounds the client with a local web server that answers the requests of its start, and offers
 * an update made on the spot. The constructor turns the settings towards that server, so it has to
 * run before the client reads them. Stages() builds the matching road: it takes the usual stages
 * and adds or replaces those that the update and the channel's log-in change.
 */
#include "support/stand_ins.h"

#include "config/language.h"
#include "features/channel/sdk_manager.h"
#include "framework/core/changed_settings.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/game_main.h"
#include "platform/assets/assets.h"
#include "platform/device/files.h"
#include "support/practice_server.h"
#include "support/recorded_host.h"
#include "support/sample_world.h"

namespace {
// The update and the broken-off log-in ask in the same window, so their stages are told apart by
// their order and by the button each one clicks.
bool Asks() { return Road::IsOpen("UICommonHint"); }

// The town's sign changes with the season.
std::string NewTexts() {
    constexpr int32_t kTown = 800000001;
    std::string texts;
    for (std::string_view old = Need(AssetStore::Get().Load<BytesAsset>("LanguageDef")).bytes; !old.empty();) {
        LanguageDef text;
        for (const Column& column : LanguageDef::kType.columns) {
            // A row that can't be read ends the copy; the whole rows before it are kept.
            if (!ReadColumn(column, &text, old)) return texts;
        }
        if (text.m_languageID == kTown) text.m_chinese += "·灯会";
        texts += PackRecord(LanguageDef::kType, &text);
    }
    return texts;
}
}  // namespace

StandIns::StandIns(const PracticeServer& practice) {
    const std::string here = "http://127.0.0.1:8088";
    for (const char* name : {"checkServer", "serverListHost", "quickLogin", "loginVerify"}) {
        const std::string address = Define::Setting(name);
        // Only the local prefix is exchanged and the rest is kept as the path: a setting with
        // /quicklogin behind the prefix now leads to /quicklogin on m_web's own port. Settings
        // that point elsewhere stay as they are.
        if (address.starts_with(here)) ChangedSettings::Set(name, m_web.Url(address.substr(here.size())));
    }
    if (Define::Setting("platform") == "android") {
        const auto host = std::make_shared<RecordedHost>();
        host->refusals = 1;
        Host::SetServices(host);
    }
    const std::string server = Format("{0}:{1}", PracticeServer::kAddress, practice.LoginPort());
    m_web.Answer("/quicklogin", R"({"status":"success"})");
    m_web.Answer("/banben/login_version/index.php", server);
    m_web.Answer("/banben/version/index.php", "1");
    OfferUpdate();
}
StandIns::~StandIns() { Host::SetServices(nullptr); }

void StandIns::OfferUpdate() {
    constexpr float kSlow = 1;  // or nobody would see it come
    const auto figure = Files::Read(Files::ProjectFolder() + "/data/models/SZ02_ZS_NanWangYue.glb");
    const std::string texts = NewTexts();
    const std::pair<const char*, std::string> files[] = {
        {"LanguageDef.bytes", texts}, {"lantern_clothes.glb", figure.value_or("")}, {"ResourcePathList.xml", R"(<root>
            <item head="LanguageDef" value="LanguageDef.bytes" type="2"/>
            <item head="ZS01_LV01_BuYi" value="lantern_clothes.glb" type="2"/>
            <item head="ZS01_LV01_NvBuYi" value="lantern_clothes.glb" type="2"/>
        </root>)"}};
    std::vector<std::string> names;
    for (const auto& [name, bytes] : files) {
        names.push_back(name);
        m_web.Answer(std::string("/") + name, bytes);
        m_web.Delay(std::string("/") + name, kSlow);
    }
    // Url("") begins with the scheme, but the answer below names the host without it.
    const std::string host = m_web.Url("").substr(std::string_view("http://").size());
    // The first eight digits of the texts' MD5 stand in front, so other texts give another answer.
    // Then come the message, the host and, after the percent sign, the file names joined by
    // dashes.
    m_web.Answer("/banben/resource/index.php", Format("{0}@{1}@{2}%{3}", Helpers::GetMD5(texts).substr(0, 8),
                                                      "灯会开始了：新招牌，新衣裳。", host, Join(names, "-")));
}

std::vector<Road::Stage> StandIns::Stages() {
    std::vector<Road::Stage> stages;
    auto rest = Road::kStages.begin();
    if (GameMain::instance()->m_isCheckVersion) {
        stages.push_back({"the offer of an update", Asks, [](Road& road) { road.Click("UICommonHint/RightButton"); }});
        stages.push_back(
            {"its download", [] { return TestPlayer().Text("UISplash/Lable").starts_with("下载"); }, nullptr});
    }
    if (XSDKManager::UseSdk()) {
        // The channel's log-in replaces the usual stages before the recent server. kStages must
        // hold a stage of that name, as nothing else stops the search.
        stages.push_back(
            {"a log-in that was broken off", Asks, [](Road& road) { road.Click("UICommonHint/CenterButton"); }});
        while (rest->name != std::string_view("the recent server")) ++rest;
    }
    stages.insert(stages.end(), rest, Road::kStages.end());
    return stages;
}

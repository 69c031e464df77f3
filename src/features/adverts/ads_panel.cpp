/*
 * Offers a window of pictures from the advert host after the player has entered. Offer leaves the
 * host in a static for the panel, whose Show asks for all the pictures at once. Each reply that
 * holds a picture is added to the list, and touches walk through it until it ends. Closing with
 * the toggle on notes the time, which keeps Offer silent until the server's next day.
 */
#include "features/adverts/ads_panel.h"

#include "features/channel/sdk_manager.h"
#include "framework/core/define.h"
#include "framework/helpers/helpers.h"
#include "game/session_order.h"
#include "game/system_control.h"
#include "platform/assets/texture.h"
#include "platform/device/preferences.h"
#include "platform/widgets/button.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_manager.h"

SCRIPT(UIAds, (), ())
SCRIPT(AdsPanel, (m_tex, m_toggle), (BKClick, CloseClick))
static const Step s_enter{EnterRole::ReportManager, [] { UIAds::Offer(Define::Setting("advertHost")); }};
std::string AdsPanel::s_host;

namespace {
constexpr const char *kFlag = "ads_openflg", *kTime = "ads_opentime";  // since when, in milliseconds

bool HasEnoughToday() {
    if (Preferences::GetInt(kFlag) == 0) return false;
    // Kept in milliseconds, compared in seconds: "1700000000000" gives 1700000000. A text that is
    // no number counts as 0, a day long past, so the adverts are shown.
    const int64_t since = ReadLong(Preferences::GetText(kTime)).value_or(0) / 1000;
    return Helpers::GetDateTime(since).Date() == Helpers::DTServerTime().Date();
}

// Without a scheme the way there is encrypted.
std::string Address(const std::string& host, int32_t picture) {
    return Format("{0}{1}/new/dremmoth/{2}/{3}.png", host.find("://") == std::string::npos ? "https://" : "", host,
                  XSDKManager::instance().channelType(), picture);
}
}  // namespace

void UIAds::Offer(const std::string& host) {
    if (!SystemControlManager::IsOpen(SystemSwitch::Ads) || host.empty() || HasEnoughToday()) return;
    AdsPanel::s_host = host;
    UIManager::instance().OpenUI<UIAds>();
}

void AdsPanel::Show() {
    constexpr int32_t kPictures = 3;
    UIPanelControl::Show();
    m_texList.clear();
    m_index = 0;
    for (int32_t i = 1; i <= kPictures; ++i) Http::Get(Address(s_host, i), {this, &AdsPanel::Fetched});
}

void AdsPanel::Fetched(HttpReply reply) {
    // A picture that fails is left out without a word; the others still come, so the list may hold
    // fewer than were asked for.
    if (!reply.error.empty() || reply.status != 200) return;
    const auto picture = ReadPicture("advert", reply.body);
    if (!picture) return;
    m_texList.push_back(picture);
    // Just the first to arrive is shown by itself; the later ones wait for a touch.
    if (m_texList.size() == 1) m_tex->SetTexture(picture);
}

void AdsPanel::BKClick() {
    // With three pictures two touches show the second and third, and the next one closes. If none
    // has come, the first touch closes.
    if (++m_index >= m_texList.size()) return CloseClick();
    m_tex->SetTexture(m_texList[m_index]);
}

void AdsPanel::CloseClick() {
    if (m_toggle->Value()) {
        // The flag is set first so that Keep writes it away together with the time.
        Preferences::Set(kFlag, 1);
        Preferences::Keep(kTime, ToText(Helpers::serverTime() * 1000));
    }
    Close();
}

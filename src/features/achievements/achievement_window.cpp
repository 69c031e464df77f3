/*
 * Shows the chapters of one big chapter as cards, with the targets and reward of the chosen one.
 * Refresh draws everything from AchievementManager, after a click or when m_seen finds the data
 * old. The selection is m_big and m_chosen, and m_hasChosen decides whether Refresh may move it by
 * itself. Claim only sends a request; the page changes once the manager does.
 */
#include "features/achievements/achievement_window.h"

#include "config/appearance_tables.h"
#include "config/item_tables.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/button.h"
#include "platform/widgets/label.h"
#include "platform/widgets/sprite.h"
#include "ui/prop.h"
#include "ui/ui_manager.h"

SCRIPT(AchievementChapter, (m_picture, m_name, m_count, m_finish, m_pick, m_dot), ())
SCRIPT(AchievementTarget, (m_text, m_title, m_finish), ())
SCRIPT(Achievement, (m_books, m_chapters, m_targets, m_award, m_awardName, m_claim, m_detail, m_none),
       (ChapterBtnOnClick, ClickChapter, Claim))
SCRIPT(UIAchievement, (), ())

namespace {
using Chapter = mAchievementChapterInfo;
AchievementManager& Data() { return AchievementManager::instance(); }
}  // namespace

void AchievementChapter::SetData(const Chapter& chapter, bool isChosen) {
    const AchievementChapterDef& def = *chapter.mChapter;
    // Kept on the card because ClickChapter reads the chapter from it.
    m_id = def.m_chapterId;
    // Numbers below 10 get a leading zero: chapter 7 uses ZhangJie_07 and chapter 12 uses
    // ZhangJie_12.
    m_picture->SetPicture(Format("Texture/ZhangJie_{0}{1}", m_id < 10 ? "0" : "", m_id));
    m_name->SetText("[#gold]" + Helpers::Language(def.m_chaptername) + "[-]  " + Helpers::Language(def.m_name));
    m_count->SetText(chapter.IsFinish == Chapter::kClaimed ? ""
                                                           : Format("{0}/{1}", chapter.Met(), chapter.mTargets.size()));
    m_finish->SetActive(chapter.IsFinish == Chapter::kClaimed);
    m_dot->SetActive(chapter.IsFinish == Chapter::kReached);
    m_pick->SetActive(isChosen);
}

void AchievementTarget::SetData(const Chapter::Target& target) {
    m_text->SetText(Helpers::Language(target.def->m_desname));
    m_finish->SetActive(target.isMet);
    const bool isMoving = target.def->m_titleIsAniSp == 1;
    auto* animation = m_title->Object().Get<SpriteAnimation>();
    // Set in both cases, as a row may have shown a moving title before and its animation would
    // otherwise go on over a still one.
    animation->SetEnabled(isMoving);
    if (isMoving) animation->SetPrefix(target.def->m_titleIcon);
    // A moving title starts with the picture that has 1 after the prefix; a still one uses the
    // icon's name as it is.
    m_title->SetSprite(target.def->m_titleIcon + (isMoving ? "1" : ""));
    m_title->UsePictureSize();
}

void Achievement::Show() {
    UIPanelControl::Show();
    // The page is drawn at once with the data at hand, and again by Frame when the answer has
    // changed it.
    AchievementManager::RequestAchievementInfo();
    m_hasChosen = false;
    Refresh();
}
void Achievement::Frame() {
    if (m_seen.IsOld()) Refresh();
}

void Achievement::Open(int32_t bigChapter) {
    m_hasChosen = true;
    m_big = bigChapter;
    // Zero lets Chosen() pick the chapter, since the old id belongs to another big chapter.
    m_chosen = 0;
    Refresh();
}
void Achievement::ChapterBtnOnClick(SceneObject* tab) {
    for (std::size_t i = 0; i < m_books.size(); ++i) {
        // Tabs count from 0 and big chapters from 1, so the third tab opens big chapter 3.
        if (&m_books[i]->Object() == tab) Open(static_cast<int32_t>(i) + 1);
    }
}
void Achievement::ClickChapter(SceneObject* card) {
    m_hasChosen = true;
    m_chosen = card->Get<AchievementChapter>()->m_id;
    Refresh();
}

// Finds the chapter by id, or with m_chosen 0 the first that isn't claimed; if neither exists it
// falls back to the first in the list. With 4 claimed and 5 and 6 open, 0 gives 5; with all
// claimed it gives 4. The pointer leads into the manager's map and doesn't outlive the next
// ReceiveAchievementInfo, so it is looked up anew each time and not stored.
const Chapter* Achievement::Chosen() const {
    const auto chapters = Data().mInfo().find(m_big);
    if (chapters == Data().mInfo().end()) return nullptr;
    const auto found = std::ranges::find_if(chapters->second, [this](const Chapter& each) {
        return m_chosen != 0 ? each.mChapter->m_chapterId == m_chosen : each.IsFinish != Chapter::kClaimed;
    });
    return found == chapters->second.end() ? &chapters->second.front() : &*found;
}

void Achievement::Refresh() {
    constexpr int32_t kClaim = 301701003, kClaimed = 301701004, kOpen = 730010, kReward = 302600003;
    // Until the player picks something, each refresh selects anew, so the page follows the
    // server's answer to the first open chapter.
    if (!m_hasChosen) {
        m_big = Data().FirstOpen();
        m_chosen = 0;
    }
    for (std::size_t i = 0; i < m_books.size(); ++i) {
        m_books[i]->Object().SetActive(Data().mInfo().contains(static_cast<int32_t>(i) + 1));
        m_books[i]->SetQuietly(static_cast<int32_t>(i) + 1 == m_big);
    }
    const Chapter* chosen = Chosen();
    m_detail->SetActive(chosen != nullptr);
    m_none->SetActive(!chosen);
    if (!chosen) return;
    // Makes the automatic choice a fixed one, so that once m_hasChosen is set the same chapter
    // stays in view even after it is claimed.
    m_chosen = chosen->mChapter->m_chapterId;
    Helpers::ShowRows(
        m_chapters, Data().mInfo().find(m_big)->second,
        [&](AchievementChapter& card, const Chapter& chapter) { card.SetData(chapter, &chapter == chosen); });
    Helpers::ShowRows(m_targets, chosen->mTargets,
                      [](AchievementTarget& row, const Chapter::Target& target) { row.SetData(target); });
    const std::shared_ptr<PropData> reward = chosen->Reward();
    m_award->Object().SetActive(reward != nullptr);
    if (reward) m_award->Set(reward);
    m_awardName->SetText(reward && reward->def() ? Helpers::Language(kReward, reward->def()->m_name) : "");
    m_claim->SetEnabled(chosen->IsFinish == Chapter::kReached);
    m_claim->m_label->SetText(Helpers::Language(chosen->IsFinish == Chapter::kClaimed   ? kClaimed
                                                : chosen->IsFinish == Chapter::kReached ? kClaim
                                                                                        : kOpen));
}

void Achievement::Claim() {
    // Keeps the claimed chapter on the page when the answer comes, instead of moving on to the
    // next open one.
    m_hasChosen = true;
    const Chapter* chapter = Chosen();
    if (chapter && chapter->IsFinish == Chapter::kReached)
        AchievementManager::RequestGetAchievementReward(chapter->mChapter->m_chapterId);
}

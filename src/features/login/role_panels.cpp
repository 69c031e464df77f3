/*
 * Runs the panels for choosing a role, creating one and proposing another name. Slots, careers and
 * sexes broadcast themselves when clicked, and the owning panel moves the choice and swaps the
 * figure. Figures belong to the shared LoginModelManager and are addressed by a number key, so a
 * panel must hide its old figure before it shows the next or goes away. Choosing an empty slot
 * leads to the creation panel, whose way back is the choice of roles or, without roles, a logout.
 */
#include "features/login/role_panels.h"

#include "config/task_tables.h"
#include "features/login/cache_scene.h"
#include "features/login/login_messages.h"
#include "features/login/login_models.h"
#include "framework/core/define.h"
#include "framework/core/game_events.h"
#include "framework/core/scene_events.h"
#include "framework/helpers/helpers.h"
#include "framework/resources/audio_play_helper.h"
#include "game/game_states.h"
#include "platform/widgets/button.h"
#include "platform/widgets/input_field.h"
#include "platform/widgets/label.h"
#include "platform/widgets/markup.h"
#include "platform/widgets/sprite.h"
#include "ui/ui_helper.h"
#include "ui/ui_manager.h"
#include "units/unit_records.h"

namespace {
constexpr int32_t kPlaces = 4;  // that are always there

// The key holds the career in its units and the sex in its tens, as CreateRole::Key builds it:
// career 2 with sex 1 is 12, and the camera gets 2 and 1.
void ShowModel(int32_t key, SpinByDrag& dragArea) {
    LoginModelManager& models = LoginModelManager::instance();
    models.SetShow(key);
    models.SetActive(key);
    dragArea.target = models.GetCurrentDragCareer(key);
    CacheScene::PlayCamera(key % 10, key / 10);
}
void HideModel(int32_t key) {
    LoginModelManager::instance().SetHide(key);
    LoginModelManager::instance().SetInactive(key);
}

bool HasForbiddenWord(const std::string& name) {
    for (const KeywordDef& word : KeywordDefManager::instance().data()) {
        // An empty keyword is found in every string and would forbid all names. The match is by
        // bytes and anywhere in the name.
        if (!word.m_key.empty() && name.find(word.m_key) != std::string::npos) return true;
    }
    return false;
}

// Without blanks, and no longer than names may be; mark-up doesn't count.
std::string RandomName(int32_t sex) {
    const RoleCreateNameDefManager& names = RoleCreateNameDefManager::instance();
    const auto draw = [&](int32_t count, std::string RoleCreateNameDef::*part) {
        // Row ids count from 1, hence count + 1 as the upper bound: 3 names need draws from 1 to
        // 3. A missing row adds nothing to the name.
        const RoleCreateNameDef* row = names.GetDataByID(Random::Range(1, count + 1));
        return row ? row->*part : std::string();
    };
    std::string name;
    // The limit keeps a keyword list that refuses nearly everything from looping forever; after
    // 100 refusals the name is empty.
    for (int tries = 0; tries < 100; ++tries) {
        name = draw(names.SurnameCount(), &RoleCreateNameDef::m_surname);
        if (sex == 1) name += draw(names.MaleNameCount(), &RoleCreateNameDef::m_forenameMale);
        if (sex == 0) name += draw(names.FemaleNameCount(), &RoleCreateNameDef::m_forenameFemale);
        if (!HasForbiddenWord(name)) return name;
    }
    return "";
}
}  // namespace

// ---- Choosing a role

void RoleItem::Init(const RoleData* role) {
    // The slot keeps its own copy, so the caller's pointer needn't outlive this call.
    m_data = role ? std::optional(*role) : std::nullopt;
    m_role->SetActive(role != nullptr);
    m_new->SetActive(role == nullptr);
    if (role) {
        m_name->SetText(Literal(role->name));
        m_level->SetText(Helpers::GetTransmigrationLevel(role->level, true));
    }
    SetChosen(false);
}

void RoleItem::SetChosen(bool chosen) {
    static constexpr const char* kCareers[] = {"zs", "fs", "ds"};
    m_button->SetQuietly(chosen);
    m_deleteBtn->Object().SetActive(chosen && m_data);
    // The check also guards the array index below, since careers count from 1 to 3.
    if (!m_data || m_data->career < 1 || m_data->career > 3) return m_RoleChoseSP->SetSprite("");
    // Career 2 gives "pic_cj_fs_disabled" when chosen and "pic_cj_fs_default" otherwise.
    m_RoleChoseSP->SetSprite(Format("pic_cj_{0}_{1}", kCareers[m_data->career - 1], chosen ? "disabled" : "default"));
}

void RoleItem::ButtonOnClick() { UILBE::instance().OnEvent(LoginBroadcast::Choie_RoleClick, Ref(this)); }

void RoleItem::DeleteOnClick() {
    if (!m_data) return UIHelper::ShowHintOnlyOK(Helpers::Language(10120));
    // The answer comes later, when the slot may hold another role, so the id is captured by value
    // now.
    UIHelper::ShowHintOkCancal(
        Helpers::Language(10121, Literal(m_data->name)), [] { UICommonHint::Close(); },
        [id = m_data->id] {
            UICommonHint::Close();
            LoginMessages::DeletePlayer(id);
        });
}

void ChoiceRole::Created() {
    UIPanelControl::Created();
    UILBE::instance().AddEvent(LoginBroadcast::Choie_Init, this, &ChoiceRole::Init);
    UILBE::instance().AddEvent(LoginBroadcast::Choie_RoleClick, this, &ChoiceRole::ChoieRole);
    UILBE::instance().AddEvent(LoginBroadcast::Choie_DeleteSuccess, this, &ChoiceRole::HideFigure);
    UILBE::instance().AddEvent(LoginBroadcast::Choie_Hide, this, &ChoiceRole::HideFigure);
    Listen(SceneEventEnum::SceneChoiceRole_Animation_Over, this, &ChoiceRole::SendIntoGame);
    LoginModelManager::instance().HideAll();
}
// The figure isn't part of the panel and would outlast it.
void ChoiceRole::Destroyed() { HideFigure(); }

void ChoiceRole::Init() {
    ChoiceRoleData& roles = ChoiceRoleData::instance();
    const int32_t count = static_cast<int32_t>(roles.Roles().size());
    LoginModelManager::instance().SetAllInactive();
    // All roles can be reached, also where a server allows more than the screen has places.
    Helpers::Constitute(m_items, count);
    for (int32_t i = 0; i < static_cast<int32_t>(m_items.size()); ++i) {
        At(m_items, i)->Init(roles.Get(i));
        // Two roles still show four places, the last two as new ones; six roles show six.
        At(m_items, i)->Object().SetActive(i < std::max(count, kPlaces));
    }
    Helpers::ShowFromStart(At(m_items, 0)->Object());
    m_item = nullptr;
    m_Lv->SetText("");
    m_RoleName->SetText("");
    const bool isLast = roles.IsCreate();
    // Just after a creation the last role is chosen, otherwise the first: with three roles, index
    // 2 or 0. With none, nothing is chosen, because choosing an empty place would leave for
    // Create_Role at once.
    if (count > 0) ChoieRole(At(m_items, isLast ? count - 1 : 0));
}

void ChoiceRole::HideFigure() {
    // The exchange empties m_figure, so repeated calls, say from the hide event and then
    // Destroyed, hide the figure once.
    if (const auto key = std::exchange(m_figure, std::nullopt)) HideModel(*key);
}

void ChoiceRole::ChoieRole(Ref<RoleItem> slot) {
    HideFigure();
    // The old slot is released before the new one is marked; the other way round, a second click
    // on the same slot would leave it unchosen.
    if (m_item) m_item->SetChosen(false);
    m_item = slot;
    slot->SetChosen(true);
    const auto& role = slot->data();
    m_Lv->SetText(role ? Helpers::GetTransmigrationLevel(role->level, true) : "");
    m_RoleName->SetText(role ? Literal(role->name) : "");
    if (role) {
        // Remembered apart from m_item, which Init resets while the old figure still has to be
        // hidden.
        m_figure = role->Key();
        return ShowModel(role->Key(), *m_playerDragArea);
    }
    GoTo(GameStateEnum::Create_Role);
}

void ChoiceRole::IntoOnClick() {
    if (!m_item || !m_item->data()) return UIHelper::ShowHintOnlyOK(Helpers::Language(10122));
    // Entering takes two steps: this call, and LoginPlayer once the scene reports its animation
    // over.
    ChoiceRoleData::instance().PlayerIntoGame(m_item->data()->id);
}

void ChoiceRole::SendIntoGame() {
    // Checked anew, since Init may have dropped the choice while the animation ran.
    if (m_item && m_item->data()) ChoiceRoleData::instance().LoginPlayer(m_item->data()->id);
}

void ChoiceRole::BackOnClick() { Raise(GameEventEnum::Game_Logout); }

SCRIPT(RoleItem, (m_button, m_role, m_new, m_RoleChoseSP, m_name, m_level, m_deleteBtn), (ButtonOnClick, DeleteOnClick))
SCRIPT(ChoiceRole, (m_items, m_playerDragArea, m_Lv, m_RoleName), (IntoOnClick, BackOnClick))
SCRIPT(UIChoiceRole, (), ())

// ---- Creating one

void CareerItem::ButtonOnClick() { UILBE::instance().OnEvent(LoginBroadcast::Create_Career, Ref(this)); }
void CareerItem::SetChosen(bool chosen) { Object().Get<Toggle>()->SetQuietly(chosen); }
void SexSelection::ButtonOnClick() { UILBE::instance().OnEvent(LoginBroadcast::Choose_Sex, Ref(this)); }
void SexSelection::SetChosen(bool chosen) { Object().Get<Toggle>()->SetQuietly(chosen); }

void CreateRole::Created() {
    UIPanelControl::Created();
    UILBE::instance().AddEvent(LoginBroadcast::Create_Init, this, &CreateRole::Init);
    UILBE::instance().AddEvent(LoginBroadcast::Create_Career, this, &CreateRole::ChoieCareer);
    UILBE::instance().AddEvent(LoginBroadcast::Create_Hide, this, &CreateRole::HideFigure);
    UILBE::instance().AddEvent(LoginBroadcast::Choose_Sex, this, &CreateRole::ChooseSex);
}
void CreateRole::Destroyed() { HideFigure(); }

void CreateRole::Init() {
    LoginModelManager::instance().SetAllInactive();
    // The defaults are the first career and the second sex entry, so the layout must supply at
    // least these. Both are set before ShowFigure, which builds its key from them.
    m_career = At(m_items, 0)->m_career;
    m_sex = At(m_selections, 1)->m_sex;
    m_items[0]->SetChosen(true);
    m_selections[1]->SetChosen(true);
    ShowFigure();
    ProposeName();
}

void CreateRole::ShowFigure() {
    static constexpr int32_t kGreetings[] = {Define::ID_Music_WarriorDisplay, Define::ID_Music_MasterDisplay,
                                             Define::ID_Music_TaoistDisplay};
    ShowModel(Key(), *m_playerDragArea);
    const Ref<SceneObject> texts[] = {m_warrior, m_master, m_taoist};
    for (int32_t career = 1; career <= 3; ++career) texts[career - 1]->SetActive(career == m_career);
    // Careers start at 1, the greetings at 0: career 3 plays the third.
    AudioPlayHelper::PlaySFX(At(kGreetings, m_career - 1));
}
// The key comes from the current career and sex, so this must run before either changes;
// afterwards it would hide the wrong figure.
void CreateRole::HideFigure() { HideModel(Key()); }

void CreateRole::ChoieCareer(Ref<CareerItem> item) {
    // Clicking the current career again neither reloads the figure nor repeats its greeting.
    if (item->m_career == m_career) return;
    HideFigure();
    m_career = item->m_career;
    item->SetChosen(true);
    ShowFigure();
}

void CreateRole::ChooseSex(Ref<SexSelection> selection) {
    if (selection->m_sex == m_sex) return;
    HideFigure();
    m_sex = selection->m_sex;
    selection->SetChosen(true);
    ShowFigure();
    // Forenames depend on the sex, so a proposed name is drawn anew; a change of career leaves it
    // alone.
    ProposeName();
}

void CreateRole::RandomNameOnClick() {
    m_input->Propose(RandomName(m_sex));
    // Read back from the field, so that ProposeName compares with what the field really holds.
    m_proposal = m_input->Value();
}
// A name of his own stays.
void CreateRole::ProposeName() {
    // Replaces the text only if it is empty or still the last proposal; one typed letter more and
    // it stays.
    if (m_input->Value().empty() || m_input->Value() == m_proposal) RandomNameOnClick();
}
void CreateRole::NameChange() { UIHelper::KeepNameShort(*m_input); }

void CreateRole::CreateOnClick() {
    const std::string& name = m_input->Value();
    if (name.empty()) return UIHelper::ShowHintOnlyOK(Helpers::Language(10119));
    if (HasForbiddenWord(name)) return UIHelper::ShowHintOnlyOK(Helpers::Language(10110));
    // Reached only with a name that is not empty and holds no forbidden word.
    LoginMessages::CreatePlayer(name, m_career, m_sex);
}

void CreateRole::BackOnClick() {
    LoginModelManager::instance().HideAll();
    CacheScene::PlayCamera(0, 0);
    // Without a role there is none to choose.
    if (ChoiceRoleData::instance().Roles().empty()) return Raise(GameEventEnum::Game_Logout);
    GoTo(GameStateEnum::Choice_Role);
}

SCRIPT(CareerItem, (m_career), (ButtonOnClick))
SCRIPT(SexSelection, (m_sex), (ButtonOnClick))
SCRIPT(CreateRole, (m_input, m_warrior, m_master, m_taoist, m_playerDragArea, m_items, m_selections),
       (RandomNameOnClick, NameChange, CreateOnClick, BackOnClick))
SCRIPT(UICreateRole, (), ())

// ---- Another name

void ChangeName::Enabled() { m_currentName->SetText(Helpers::Language(902602, Literal(Helpers::playerInfo().m_name))); }

void ChangeName::NameChange() { UIHelper::KeepNameShort(*m_input); }

void ChangeName::RandomNameOnClick() {
    // Here the name parts come from two comma-separated language texts, whatever the role's sex,
    // and not from the table RandomName uses.
    const auto surnames = Split(Helpers::Language(20009), ','), names = Split(Helpers::Language(20010), ',');
    for (int tries = 0; tries < 100; ++tries) {
        const std::string name = At(surnames, Random::Range(0, static_cast<int32_t>(surnames.size()))) +
                                 At(names, Random::Range(0, static_cast<int32_t>(names.size())));
        // If all 100 draws are refused, the field keeps its text.
        if (!HasForbiddenWord(name)) return m_input->Propose(name);
    }
}

void ChangeName::SureOnClick() {
    // A forbidden word keeps the panel open for another try.
    if (HasForbiddenWord(m_input->Value())) return UIHelper::ShowHintOnlyOK(Helpers::Language(10110));
    Close();
}

SCRIPT(ChangeName, (m_currentName, m_input), (NameChange, RandomNameOnClick, SureOnClick))
SCRIPT(UIChangeName, (), ())

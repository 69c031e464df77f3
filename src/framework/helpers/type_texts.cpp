/*
 * Maps numeric codes to names, colour tags, sprite names, language texts and sound ids. Sparse
 * codes are searched in small lists through NameIn or TextIn, which give an empty string for an
 * unknown one. Qualities and stones index a table by the code itself, so the order of those rows
 * carries their meaning. Other methods read a config row by its id and fall back to an empty
 * string, 0 or the plain number when the row is missing.
 */
#include "config/appearance_tables.h"
#include "config/cells.h"
#include "config/codes.h"
#include "config/forging_tables.h"
#include "config/map_tables.h"
#include "config/monster_tables.h"
#include "config/skill_tables.h"
#include "framework/helpers/helpers.h"
#include "platform/widgets/sprite.h"
#include "units/character_state.h"

// The names, colours and sprites of codes.
namespace {
// The colours are opening tags, and whoever uses them appends the closing [-]. textColor goes
// around a given text, color around the quality's own name and in formats; the two differ only for
// quality 1.
struct Quality {
    const char* textColor;
    const char* color;
    const char* name;
    const char* frame;
    const char* hotFrame;
};
// The index is the quality, so rows must keep their places. An empty hotFrame means that there is
// no sprite for the hot form.
constexpr Quality kQualities[] = {
    {"[F4A460]", "[F4A460]", "错误色", "1bg_xuanzhongtexiao_9", ""},  // any other
    {"[FFFFFF]", "[E2E2E2]", "白色", "Common_IconQuality_bai", ""},
    {"[09E127]", "[09E127]", "绿色", "Common_IconQuality_lv", "Common_IconBG_lv"},
    {"[0F89E8]", "[0F89E8]", "蓝色", "Common_IconQuality_lan", "Common_IconBG_lan"},
    {"[B845E3]", "[B845E3]", "紫色", "Common_IconQuality_zi", "Common_IconBG_zi"},
    {"[E8DB0F]", "[E8DB0F]", "金色", "Common_IconQuality_jin", "Common_IconBG_jin"},
    {"[FF2828]", "[FF2828]", "红色", "Common_IconQuality_hong", "Common_IconBG_hong"},
    {"[FF6200]", "[FF6200]", "神装", "Common_IconQuality_god", ""},
};
// Has no row of its own: it says that the real quality is in the second argument.
constexpr int32_t kHot = 8;

// Whatever lies outside 1 to 7 lands on row 0, so no code can index past the table: -1 and 9 both
// give 错误色.
const Quality& QualityOf(int32_t quality) { return kQualities[quality >= 1 && quality <= 7 ? quality : 0]; }
const Quality& QualityOf(int32_t quality, int32_t qualityhot) {
    // 8 with 5 gives the row of 金色, while 5 with anything ignores the second argument. 8 with 8
    // ends at row 0, because the lookup by one argument does not know 8.
    return QualityOf(quality == kHot ? qualityhot : quality);
}

// Both ids are language texts. 0 means there is none, and the methods below then use a literal.
struct Stone {
    const char* frame;
    const char* name;
    int32_t nameId;
    int32_t attributeId;
};
// Numbered from 0 by stone type, read left to right and then down, so type 2 is 物攻.
constexpr Stone kStones[] = {
    {"fra_weijiesuokuang", "error", 0, 0},       {"fra_shengmingkuang", "生命", 404015, 50001},
    {"fra_wugongkuang", "物攻", 404021, 30001},  {"fra_fagongkuang", "法攻", 404014, 30002},
    {"fra_daogongkuang", "道攻", 404012, 30005}, {"fra_wufangkuang", "物防", 404013, 30003},
    {"fra_fafangkuang", "法防", 404016, 30004},  {"fra_mingzhongkuang", "命中", 404017, 30007},
    {"fra_shanbikuang", "闪避", 404019, 30008},  {"fra_baojikuang", "暴击", 404020, 30009},
    {"fra_renxingkuang", "抗暴", 404022, 30010}, {"fra_jingyankuang", "经验", 404018, 50003},
};
const Stone* StoneOf(Code type) {
    // Null is kept for codes outside the table, since type 0 has a row of its own. The pointer
    // stays valid, as the table is static.
    return type.value >= 0 && type.value < static_cast<int32_t>(std::size(kStones)) ? &kStones[type.value] : nullptr;
}

struct Named {
    int32_t code;
    const char* text;
};
// N is deduced from the braces, so callers can write the list in the call itself. That temporary
// array lives until the call ends, which is enough because the text is copied into the returned
// string.
template <std::size_t N>
std::string NameIn(const Named (&names)[N], Code code) {
    const auto found =
        std::find_if(std::begin(names), std::end(names), [&](const Named& n) { return n.code == code.value; });
    return found == std::end(names) ? "" : found->text;
}

struct TextId {
    int32_t code, id;
};
// Works as NameIn does, but Language is asked only for a match, so an unknown code costs no text
// lookup.
template <std::size_t N>
std::string TextIn(const TextId (&texts)[N], Code code) {
    const auto found =
        std::find_if(std::begin(texts), std::end(texts), [&](const TextId& t) { return t.code == code.value; });
    return found == std::end(texts) ? "" : Helpers::Language(found->id);
}
}  // namespace

std::string Helpers::GetStringByQuality(std::string_view text, int32_t quality, int32_t qualityhot) {
    // Quality 2 turns 剑 into [09E127]剑[-].
    return std::string(QualityOf(quality, qualityhot).textColor).append(text) + "[-]";
}
std::string Helpers::GetColorFormatByQuality(int32_t quality, int32_t qualityhot) {
    // The placeholder stays in the result for a later Format: quality 6 gives [FF2828]{0}[-].
    return std::string(QualityOf(quality, qualityhot).color) + "{0}[-]";
}
std::string Helpers::GetStringByQuality(int32_t quality, int32_t qualityhot) {
    const Quality& found = QualityOf(quality, qualityhot);
    return std::string(found.color) + found.name + "[-]";
}
std::string Helpers::GetQualityIconName(int32_t quality, int32_t qualityHot) {
    // A hot quality takes another picture and not just another row: 8 with 4 gives
    // Common_IconBG_zi, plain 4 gives Common_IconQuality_zi.
    return quality == kHot ? QualityOf(qualityHot).hotFrame : QualityOf(quality).frame;
}

// The costs are numbered by the three, written one behind the other.
std::string Helpers::GetStrengthBgSprite(int32_t iQuality, int32_t iUseLevel, int32_t iStrongLevel) {
    // The order of the three is part of the key and must match the numbering of the table.
    return GetStrengthBgSprite(JoinedKey({iQuality, iUseLevel, iStrongLevel}));
}
std::string Helpers::GetStrengthBgSprite(int32_t iTid) {
    // Ids of 0 and below are not looked up and end like a missing row, with an empty name.
    const Strength_costDef* def = iTid > 0 ? Strength_costDefManager::instance().GetDataByID(iTid) : nullptr;
    return def ? def->m_color : "";
}

std::string Helpers::SelectModels(Code career, Code sex, std::string_view level) {
    constexpr const char* kPlain[] = {"ZS01_LV01_NvBuYi",  "ZS01_LV01_BuYi",   "FS02_LV01_BuYi",
                                      "FS02_LV01_NanBuYi", "DSYF_LV01_NvBuYi", "DSYF_LV01_NanBuYi"};
    constexpr const char* kMax[] = {"ZS01_Display_Female", "ZS01_Display_Male",   "FS01_Display_Female",
                                    "FS01_Display_Male",   "DS01_Display_Female", "DS01_Display_Male"};
    // Each career has two models, sex 0 first: career 2 with sex 1 gives 2 * 1 + 1 = 3, the
    // FS02_LV01_NanBuYi model. The cast makes a negative index huge, so one comparison covers both
    // ends; career 0 with sex 0 would be -2 and gives an empty name. Sex has to be 0 or 1, as a 2
    // would reach into the next career's pair.
    const auto index = static_cast<uint32_t>(2 * (career.value - 1) + sex.value);
    return index < std::size(kPlain) ? (level == "Max" ? kMax : kPlain)[index] : "";
}

bool Helpers::GetIsBossMonster(Code type) {
    using M = Monster_Type;
    // The cast checks nothing; a value without an enumerator simply matches none of these.
    const auto monster = static_cast<M>(type.value);
    return monster == M::RareMonster || monster == M::EliteMonster || monster == M::CopyBoss ||
           monster == M::WorldBoss || monster == M::GuildBoss || monster == M::OldBoss;
}
bool Helpers::GetIsEliteMonster(int32_t id) const {
    // Goes by the monster's id and not by its type. While the list is empty no monster counts as
    // elite.
    return std::find(m_MonsterList.begin(), m_MonsterList.end(), id) != m_MonsterList.end();
}
bool Helpers::GetIsMapOrDropItmeShowBoss(const MonsterPropertyDef& def) const {
    // OldBoss is a boss for GetIsBossMonster but not here, unless its id is on the elite list.
    const bool isOld = static_cast<Monster_Type>(def.m_monster_type) == Monster_Type::OldBoss;
    return (!isOld && GetIsBossMonster(def.m_monster_type)) || GetIsEliteMonster(def.m_id);
}

int32_t Helpers::GetSkillSoundID(int32_t skillID, Code sex) {
    const SkillDefExtra* extra = SkillDefManager::instance().GetExtraDataByID(skillID);
    if (!extra) return 0;
    // The sound shared by both sexes is tried first, and the one for the given sex only when there
    // is none. A skill that has both therefore plays the shared one.
    for (const int32_t key : {static_cast<int32_t>(Sex_Type::NoneSex), sex.value}) {
        if (const auto found = extra->SoundList.find(key); found != extra->SoundList.end()) return found->second;
    }
    return 0;
}
int32_t Helpers::GetStateSoundID(CharacterStateType state, Code sex) {
    const bool isMan = sex.value == static_cast<int32_t>(Sex_Type::Male);
    // Only the two sexes have state sounds; any other code gives 0 whatever the state.
    if (sex.value != static_cast<int32_t>(Sex_Type::Female) && !isMan) return 0;
    if (state == CharacterStateType::DEAD_STATE) return isMan ? 2004 : 2003;
    return state == CharacterStateType::HIT_STATE ? (isMan ? 2006 : 2007) : 0;
}

std::string Helpers::SpriteName(int32_t id) {
    const SpriteDef* def = SpriteDefManager::instance().GetDataByID(id);
    return def ? def->m_spriteName : "";
}

std::string Helpers::GetIconWithCurrencyType(Code type) {
    // Codes 1 and 3 share a picture, just as they share a name in GetNameWithCurrencyType.
    return NameIn({{1, "Gold02"}, {2, "Yuanbao"}, {3, "Gold02"}, {4, "Bangyuan"}}, type);
}
std::string Helpers::GetNameWithCurrencyType(Code type) {
    return NameIn({{1, "金币"}, {2, "元宝"}, {3, "金币"}, {4, "绑元"}}, type);
}

std::string Helpers::GetCareer(Code careerType, Code sexType) {
    // The two halves are looked up separately: career 1 and sex 0 give Mv_Tx_zhanshi_nv. With an
    // unknown sex the career part stands alone.
    return NameIn({{1, "Mv_Tx_zhanshi"}, {2, "Mv_Tx_fashi"}, {3, "Mv_Tx_daoshi"}}, careerType) +
           NameIn({{0, "_nv"}, {1, "_nan"}}, sexType);
}
// With one argument the result is a readable text, not the sprite name that the overload above
// builds.
std::string Helpers::GetCareer(Code careerType) { return TextIn({{1, 20011}, {2, 20012}, {3, 20013}}, careerType); }
// 0 stands for all careers, which GetCareer has no entry for.
std::string Helpers::GetOccupationString(Code oc) { return oc.value == 0 ? "通用" : GetCareer(oc); }

std::string Helpers::GetCamp(Code campType) { return NameIn({{1, "icon_camp_one"}, {2, "icon_camp_two"}}, campType); }
std::string Helpers::GetTitleTypeString(Code type) {
    return NameIn({{1, "Btn_Biaoqian_Chengzhang"}, {2, "Btn_Biaoqian_Vip"}}, type);
}

void Helpers::SetTitleSprite(const TitleDef& def, Sprite& title, SpriteAnimation* animation, bool isNeedSnap) {
    const TitleDefExtra* extra = TitleDefManager::instance().GetExtraDataByID(def.m_id);
    // Without a picture in the table the title keeps what it showed before.
    if (!extra || extra->SpriteList.empty()) return;
    // Only the first entry is used; its key 1 marks a moving title.
    const auto& [isMoving, name] = *extra->SpriteList.begin();
    // Switched off for a still title as well, so that an animation left on from an earlier title
    // does not go on.
    if (animation) animation->SetEnabled(isMoving == 1);
    if (animation && isMoving == 1) animation->SetPrefix(name);
    // For a moving title the name is just the prefix of its frames, so the first frame is set:
    // "abc" becomes "abc1".
    title.SetSprite(isMoving == 1 ? name + "1" : name);
    // Has to follow SetSprite, because the size is that of the picture set last.
    if (isNeedSnap) title.UsePictureSize();
}

std::string Helpers::GetPkStateString(Code pk) {
    return NameIn({{1, "Mv_Main_zhandouType_heping"},
                   {2, "Mv_Main_zhandouType_duiwu"},
                   {3, "Mv_Main_zhandouType_bangpai"},
                   {4, "Mv_Main_zhandouType_quanti"},
                   {5, "Mv_Main_zhandouType_shane"},
                   {6, "Mv_Main_zhandouType_gongsha"}},
                  pk);
}
// Uses the same six codes as GetPkStateString; a new one needs an entry in both.
std::string Helpers::GetPkStatetext(Code pk) {
    return NameIn({{1, "和平"}, {2, "队伍"}, {3, "帮派"}, {4, "全体"}, {5, "善恶"}, {6, "攻沙"}}, pk);
}

std::string Helpers::GetStoneBackNameByType(Code type) {
    const Stone* stone = StoneOf(type);
    return stone ? stone->frame : "";
}
std::string Helpers::GetStoneTypeName(Code type, bool isTypeName) {
    const Stone* stone = StoneOf(type);
    if (!stone) return "";
    // isTypeName asks for the short literal of the table. Type 0 has no text id, so it gives
    // "error" either way.
    return isTypeName || stone->nameId == 0 ? stone->name : Language(stone->nameId);
}
std::string Helpers::GetStoneAttributeByType(Code type) {
    const Stone* stone = StoneOf(type);
    if (!stone) return "";
    return stone->attributeId == 0 ? "未解锁" : Language(stone->attributeId);
}

std::string Helpers::GetAttributeStringByType(Code type) {
    using enum Attribute_Type;
    // Both ends of an attack range share a text, as Min_PhyAttack and Max_PhyAttack do with 30001,
    // while PhyAtkMin and PhyAtkMax have one each.
    static constexpr std::pair<Attribute_Type, int32_t> kTexts[] = {
        {Max_HP, 50001},        {Max_MP, 50002},        {Lucky_Value, 30501},   {Min_PhyAttack, 30001},
        {Max_PhyAttack, 30001}, {Min_MagAttack, 30002}, {Max_MagAttack, 30002}, {Min_TasAttack, 30005},
        {Max_TasAttack, 30005}, {Phy_Defen, 30003},     {Mag_Defen, 30004},     {Hit_Rate, 30007},
        {Lose_Rata, 30008},     {Attack_Speed, 30011},  {Tenacity, 30006},      {AddExp, 50003},
        {DefenOverLook, 50004}, {Refelect, 50005},      {SuckBlood, 50006},     {CRI, 30009},
        {CriticalHit, 50007},   {Resist, 30010},        {MoveSpeed, 30012},     {PhyAtkMin, 30502},
        {PhyAtkMax, 30503},     {MagicAtkMin, 30504},   {MagicAtkMax, 30505},   {TasAtkMin, 30506},
        {TasAtkMax, 30507}};
    for (const auto& [attribute, text] : kTexts) {
        if (type.value == attribute) return Language(text);
    }
    return "";
}

std::string Helpers::GetBuffTypeStr(Code type) {
    // The ids are those of the attribute texts: 20 gives 30001, the text of Max_PhyAttack.
    return TextIn({{20, 30001}, {21, 30002}, {5, 30003}, {6, 30004}, {22, 30005}}, type);
}

std::string Helpers::GetNewAuctionTypeString(Code type) {
    // The codes have gaps, so they are searched and not used as an index; 6 or 205 gives an empty
    // string.
    return TextIn({{0, 301001001},
                   {1, 301001002},
                   {2, 301001003},
                   {3, 301001004},
                   {4, 301001005},
                   {5, 301001006},
                   {201, 301002001},
                   {202, 301002002},
                   {203, 301002003},
                   {204, 301002004},
                   {301, 301002005},
                   {302, 301002006},
                   {303, 301002007},
                   {501, 301002008},
                   {502, 301002009},
                   {503, 301002010}},
                  type);
}
std::string Helpers::GetAuctionTypeString(Code type) {
    // Some names are literals and the others language texts. No code is in both lists, so the
    // order of the two searches does not change a result.
    const std::string name =
        NameIn({{0, "全部道具"}, {5, "道具"}, {103, "饰品"}, {501, "道具"}, {502, "材料"}, {700, "全部"}}, type);
    if (!name.empty()) return name;
    return TextIn({{2, 300022}, {3, 300023}, {4, 300024}, {101, 300031}, {102, 300033}}, type);
}

std::string Helpers::GetNumChinese(int32_t number) {
    // Covers 1 to 10 only; 0 and 11 give an empty string.
    return NameIn(
        {{1, "一"}, {2, "二"}, {3, "三"}, {4, "四"}, {5, "五"}, {6, "六"}, {7, "七"}, {8, "八"}, {9, "九"}, {10, "十"}},
        number);
}

std::string Helpers::GetLevel(int32_t level) { return Language(20014, level); }
std::string Helpers::GetLevelString(int32_t level) {
    // Takes a step and not a level: 2 gives 70级 and 4 gives 1转, while 60 gives an empty string.
    return NameIn({{0, "低于60级"},
                   {1, "60级"},
                   {2, "70级"},
                   {3, "80级"},
                   {4, "1转"},
                   {5, "2转"},
                   {6, "3转"},
                   {7, "4转"},
                   {8, "5转"}},
                  level);
}

std::string Helpers::GetTransmigrationLevel(int32_t Lv, bool showLv) {
    const PlayerExpDef* def = PlayerExpDefManager::instance().GetDataByID(Lv);
    if (!def) return ToText(Lv);
    const auto pieces = Split(def->m_level, ';');
    // Two pieces are joined without anything between them, and showLv has no say. It matters only
    // for a single piece, which text 10035 then wraps.
    if (pieces.size() >= 2) return pieces[0] + pieces[1];
    return showLv ? Language(10035, pieces[0]) : pieces[0];
}
// The type of the second argument selects the overload: true goes to the one above, 1 comes here
// as a count of rebirths.
std::string Helpers::GetTransmigrationLevel(int32_t Lv, int32_t zsLv) {
    return zsLv < 1 ? ToText(Lv) : ToText(zsLv) + Language(4200007) + ToText(Lv);
}
std::string Helpers::GetTransmigrationEquipLevel(int32_t Lv, int32_t zsLv) {
    // Once there is a rebirth the level is dropped: 80 with 0 gives Lv.80, 80 with 2 gives 2 and
    // text 4200007.
    return zsLv < 1 ? "Lv." + ToText(Lv) : ToText(zsLv) + Language(4200007);
}

#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "framework/core/singletons.h"
#include "proto/skill.pb.h"

class CharacterBase;
struct SkillDef;

// Joins what the server says of a blow with the moment in which one sees it land, whichever comes first. The dead stop
// acting at the server's word; numbers, wounds and falls wait for the blow, three seconds at the most.
class SkillUseCheckManager : public SingleInstance<SkillUseCheckManager> {
public:
    using Effects = google::protobuf::RepeatedPtrField<ProtoNetWorkMessage::skill_effect>;

    void Use(int64_t casterID, int32_t skillID, int64_t time);  // a cast begins
    void Effect(int64_t casterID, int64_t time, const Effects& effects);
    void Show(int64_t casterID, int64_t time);  // it lands
    void ShowNow(const Effects& effects);       // nobody's: poison, a trap

private:
    struct Cast {
        int32_t skillID = 0;
        bool lands = false;
        std::vector<ProtoNetWorkMessage::skill_effect> effects;
    };
    static void Apply(const Cast& cast, int64_t casterID);

    std::map<int64_t, std::map<int64_t, Cast>> m_dic;  // by caster and time
};

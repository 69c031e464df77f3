#pragma once
#include "platform/objects/component.h"

class Label;
class Sprite;
class Stars;
enum class CimeliaType : int32_t;
struct AttributeLine;
struct CimeliaDef;
struct HonourDef;

// The card of a treasure, or of a medal. A touch puts it away, and it leaves with its window.
//     <TreasureCard name="CimeliaDes"/>      m_cimeliaDes->SetData(*def, CimeliaType::Aegis);
class CimeliaDes : public Component {
public:
    void SetData(const CimeliaDef& def, CimeliaType type);
    void SetHonour(const HonourDef& def);
    void SetCareerLabel(int32_t career);
    void HideButton();  // another player's

    void Upgrade();
    void Hide();
    void Disabled() override { Hide(); }

    Ref<Sprite> m_window, m_icon;
    Ref<Label> m_name, m_type, m_career, m_level, m_des, m_names, m_values;
    Ref<Stars> m_stars;
    Ref<SceneObject> m_upgradeBtn;

private:
    void Open(int32_t height);
    void ShowLines(const std::vector<AttributeLine>& lines);
    CimeliaType m_shown{};
};

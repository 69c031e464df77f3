#pragma once
#include "platform/objects/component.h"
#include "ui/float_text.h"
#include "units/unit_records.h"

class CharacterBase;
class Label;
class Sprite;
class Widget;

// What floats over a unit: its name, and more in derived ones. It follows the unit's place on the screen.
class ObjectHead : public Component {
public:
    // Opens a colour; "[-]" ends it.
    static constexpr const char *blue = "[00B0F0]", *white = "[FFFFFF]", *green = "[64FB7E]", *gray = "[646464]",
                                *orange = "[FF803C]", *red = "[FF0000]", *lightgreen = "[09FF27]", *yellow = "[FFFF00]",
                                *violet = "[FF00FF]", *lightblue = "[00FFDF]";

    virtual void SetHead(const std::shared_ptr<GameCharacterInfo>& info);
    virtual void SetName(const std::string& name);
    void ClearName();
    virtual void Reset() {}  // blank, for the next unit
    virtual void ChangeNameColorByPkValue(const std::shared_ptr<GameCharacterInfo>& /*info*/) {}
    virtual void AddExp(int32_t /*num*/) {}
    virtual void SetVIPValue(int32_t /*vipValue*/) {}
    virtual void SetCampState(int32_t /*camp*/) {}
    virtual void SetTitle(int32_t /*id*/) {}
    virtual void SetMine(const std::vector<MineInfo>& /*mines*/) {}
    virtual void ChangeNameColorByAttack(bool /*on*/) {}
    virtual void SetState(NPC_State_Type /*state*/) {}
    virtual void SetFactionName(const std::string& /*name*/) {}
    virtual void ShowHurt(int32_t /*effectType*/, int32_t /*num*/, int64_t /*casterID*/) {}
    virtual void ShowHurt(int32_t /*num*/, bool /*isMainCharacter*/, int64_t /*casterID*/) {}

    virtual bool IsAwaited() const { return false; }  // somebody whom the player looks for
    void SetVisible(bool visible);                    // as its unit

    const std::shared_ptr<GameCharacterInfo>& HeadInfo() const { return m_info; }
    void Drawing() override;

    Ref<Label> m_name;
    Ref<Widget> m_names, m_honours;  // what fades where plates crowd: see crowded_plates.cpp
    bool hasRoom = false, hasHonours = false;
    Ref<SceneObject> m_bind;  // the binder over the unit

protected:
    void SetWanted(bool wanted);  // by the settings
    void Move();
    std::shared_ptr<GameCharacterInfo> m_info;

private:
    bool m_isVisible = true, m_isWanted = true;
};

class NPCHead : public ObjectHead {
public:
    void SetName(const std::string& name) override;
    void SetState(NPC_State_Type state) override;  // what task waits there
    bool IsAwaited() const override;
    void Reset() override;

    Ref<Sprite> m_state;
};

// Of a thing on the ground.
class DropHead : public ObjectHead {
public:
    void SetHead(const std::shared_ptr<GameCharacterInfo>& info) override;

    Ref<Sprite> m_icon;  // the record's m_modelName
};

// Of units that can be struck.
class AttackableObjHead : public ObjectHead {
public:
    ShowHUDType GetCharacterShowType(int64_t casterID);
    void ShowHurt(int32_t effectType, int32_t num, int64_t casterID) override;
    void ShowHurt(int32_t num, bool isMainCharacter, int64_t casterID) override;
    void Reset() override;

    Ref<FloatText> m_Behit;

private:
    ShowHUDType charShowType = ShowHUDType::TALK;
};

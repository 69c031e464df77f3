#pragma once
#include "combat/auto_realize.h"
#include "ui/ui_panel.h"

class Label;
class Sprite;
class TextureWidget;
class Toggle;

// Something on the map that one can walk to.
struct MapPlace {
    ShoesUse_Type kind{};
    int32_t id = 0;
    std::string name, note, icon;
    Vector3 position;
    std::string caption;     // below its pin
    bool isListed = true;    // some people only have a pin
    bool hasPin = true;      // others only stand in the list
    bool isAwaited = false;  // a task leads there

    void Go() const;
};

class MapPin : public Component {
public:
    Ref<SceneObject> m_pin;
    Ref<Sprite> m_ground, m_icon;
    Ref<Label> m_name;
    MapPlace place;
};

class MapPlaceRow : public Component {
public:
    void Go() { place.Go(); }

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_note;
    MapPlace place;
};

// The map that the player is on: who and what is where, his way, and a walk to each place.
class MapCurrent : public Component {
public:
    void Created() override;
    void Enabled() override;
    void FixedStep() override;

    void ShowPeople() { ShowList(ShoesUse_Type::NPC); }
    void ShowMonsters() { ShowList(ShoesUse_Type::Monster); }
    void ShowPortals() { ShowList(ShoesUse_Type::TransferDoor); }
    void GoThere();  // to the pin under the finger, or the ground
    void Fly();      // where he walks to

    Ref<TextureWidget> m_picture;
    Ref<Label> m_mapName, m_pos, m_empty, m_roadName, m_way;
    Ref<SceneObject> m_self, m_fly;
    std::vector<Ref<MapPin>> m_pins;
    std::vector<Ref<MapPlaceRow>> m_places;
    std::vector<Ref<Sprite>> m_dots, m_road;

private:
    void Collect();
    void ShowList(ShoesUse_Type kind);
    void DrawPath(const Vector3& self);
    void ShowWay(const std::vector<Vector3>& corners);
    void NamePins(const MapPlace* aim);
    void DrawRoad();
    void WalkChanged(bool) { m_isDrawPath = true; }
    void PlaceChosen(Vector3) { m_isDrawPath = true; }
    void MapChanged(int32_t, std::string) {
        if (IsActive()) Enabled();
    }
    Vector3 GetMapPoint(const Vector3& position) const;
    Vector3 WorldPoint(const Vector3& point) const;

    std::vector<MapPlace> m_all;
    ShoesUse_Type m_kind = ShoesUse_Type::NPC;
    bool m_isDrawPath = false;
    Vector3 m_drawnFrom;
};

// One map of the world: a touch carries the player there.
class MapMaxBehaviour : public Component {
public:
    void Set(int32_t row);
    void SendMapMsg();

    Ref<Sprite> m_icon;
    Ref<Label> m_name, m_label;

private:
    void Fly() const;

    int32_t m_id = 0, TargetMapID = -1;
};

class UIMapControl : public UIPanelControl {
public:
    void Show() override;
    void SetCommand(const std::string& command) override;

    Ref<Toggle> m_current, m_world;
    std::vector<Ref<MapMaxBehaviour>> m_maps;
};

class UIMap : public UIWindowBase<UIMapControl> {};

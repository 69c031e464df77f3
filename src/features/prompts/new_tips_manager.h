#pragma once
#include "features/prompts/new_tips.h"
#include "framework/core/singletons.h"
#include "platform/objects/component.h"

class Label;
class SceneObject;
class Sprite;

// What waits for an answer, one tip of each kind. A new kind takes the place of the one that left last, else the end.
class NewTipsManager : public SingleInstance<NewTipsManager> {
public:
    void AddTipsData(const NewTipsData& data);
    void RemoveTipsData(NewTipsType type);  // of summons one after the other
    void RemoveSender(NewTipsType type, const NewTipsData::Sender& sender);
    void ClearData();

    const NewTipsData* First() const;
    const NewTipsData* Find(NewTipsType type) const;

private:
    std::vector<std::optional<NewTipsData>> m_places;
    std::vector<std::size_t> m_free;
    std::optional<NewTipsData>* Place(NewTipsType type);
};

// The button that shows the first of them, and leads where it is answered.
class NewTipsInfo : public Component {
public:
    void Created() override;
    void OnClick();

    Ref<SceneObject> m_tipsObj;
    Ref<Sprite> m_itemSpr;
    Ref<Label> m_numLabel;

private:
    void AddNewTips(std::shared_ptr<NewTipsData> data);
    void RemoveOldTips(NewTipsType type);
    void Show();
};

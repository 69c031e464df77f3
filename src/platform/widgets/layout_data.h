#pragma once
#include "platform/widgets/layout.h"
#include "platform/widgets/widget.h"

// Where something stands in a file; for a part's own text also where the part is used. File names are kept for good.
struct Spot {
    const std::string* file = nullptr;
    int32_t line = 0;
    const std::string* useFile = nullptr;
    int32_t useLine = 0;

    LayoutFault Fault(std::string text) const;
};

// "240", "50%", "100%-80": a share of the parent's size and an offset.
struct Length {
    float share = 0, offset = 0;
    float Of(float whole) const { return share * whole + offset; }
};
std::optional<Length> ReadLength(std::string_view text);

// A component class with all its fields, those of its bases too.
struct ClassInfo {
    struct Field {
        const ScriptClass* owner;
        const ScriptField* field;
        void* In(Component& component) const { return static_cast<char*>(owner->cast(&component)) + field->offset; }
        bool IsReference() const { return field->kind->bind != nullptr; }
    };
    const ScriptClass* known = nullptr;
    Component* probe = nullptr;  // one of the class, to try values on
    std::vector<Field> fields;

    static const ClassInfo* Find(std::string_view name);  // null for an unknown class
    // By its name, which may leave out "m_" and "m".
    const Field* FindField(std::string_view name) const;
    bool IsA(std::string_view base) const;
};

// What a file says of one node, ready to be built any number of times.
struct NodeData {
    struct Setting {
        const ClassInfo::Field* field;
        std::string value;
        Spot spot;
    };
    struct ComponentData {
        const ClassInfo* info;
        std::vector<Setting> values, references;
        std::vector<const ClassInfo::Field*> byName;  // references without an attribute
        bool isEnabled = true;
        Spot spot;
    };
    struct Wire {
        WidgetNotice notice;
        std::string operation;
        Spot spot;
    };

    std::string name;
    Spot spot;
    std::vector<ComponentData> components;
    std::vector<Wire> wires;
    std::vector<NodeData> children;
    std::optional<Length> x, y, width, height, right, bottom;
    float z = 0;
    Vector3 scale{1, 1, 1}, rotation;
    std::optional<float> alpha;
    std::optional<Pivot> pivot;
    int32_t layer = -1;
    bool isActive = true, isTemplate = false;
    bool isScripted = false;  // its fields' nodes are not those of a script above
    bool hasType = false;     // a sprite whose way of drawing is given
};

struct LayoutSource;

struct Layout::Data {
    std::shared_ptr<LayoutSource> source;
    std::optional<NodeData> root;  // none for a file of parts
    std::vector<LayoutFault> faults;
    bool wasTried = false;
    static const Texts& GetTexts();
};

// Reads a file into node data, with the parts it uses put in their places.
void ReadLayout(Layout::Data& data, const std::string& file, std::string_view xml);
// Makes the node's components and everything below it on the object, all asleep. With `faults` it also builds the
// templates, and reports what cannot be bound.
void BuildLayout(std::shared_ptr<const Layout::Data> data, SceneObject& root, std::vector<LayoutFault>* faults);

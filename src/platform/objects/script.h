#pragma once
#include <cstddef>
#include <cstdint>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>

#include "platform/base/each.h"
#include "platform/base/math.h"
#include "platform/base/ref.h"
#include "platform/objects/component.h"

class SceneObject;

// What a widget tells, to code and to the operations that a layout binds.
enum class WidgetNotice : uint8_t { Click, Press, Drag, DragOut, Change, Submit, Finished, Event };
using NoticeValue = std::variant<std::monostate, bool, int32_t, float, Vector2, std::string>;

// An operation that a layout may call by name: without arguments, with the sender, or with sender and value.
struct ScriptOperation {
    const char* name;
    void (Component::*plain)() = nullptr;
    void (Component::*sent)(SceneObject*) = nullptr;
    void (Component::*flag)(SceneObject*, bool) = nullptr;
    void (Component::*move)(SceneObject*, Vector2) = nullptr;
    void (Component::*text)(SceneObject*, std::string) = nullptr;

    void Call(Component& target, SceneObject* sender, const NoticeValue& value) const;
};

// Which object or component of a copied tree stands for which of the original.
class CloneMap {
public:
    void Add(const Tracked* from, Tracked* to) { m_copies[from] = to; }
    Tracked* Find(const Tracked* from) const {
        const auto found = m_copies.find(from);
        return found == m_copies.end() ? nullptr : found->second;
    }
    template <class T>
    T* At(T* from) const {  // what lies outside the copied tree stays
        Tracked* copy = Find(from);
        return copy ? dynamic_cast<T*>(copy) : from;
    }

private:
    std::unordered_map<const Tracked*, Tracked*> m_copies;
};

// How a field of one type is read from a layout, bound to a node and copied. Made once for each type.
struct FieldKind {
    bool (*read)(void* field, std::string_view text);  // null for references
    bool (*bind)(void* field, SceneObject& node);      // null for values
    void (*copy)(void* to, const void* from, const CloneMap& map);
    bool isList = false;  // of references: each bind appends; of values: pieces joined by ";"
};

// Enumerations that layouts name: specialise with  static constexpr std::pair<const char*, E> names[] = {…};
template <class E>
struct EnumNames;

Component* FindComponent(SceneObject& node, const std::function<bool(Component*)>& matches);

template <class F>
struct FieldKindOf;  // script.cpp has those for numbers, texts, vectors, colours and their lists

#define VALUE_FIELD(T)                   \
    template <>                          \
    struct FieldKindOf<T> {              \
        static const FieldKind kind;     \
    };                                   \
    template <>                          \
    struct FieldKindOf<std::vector<T>> { \
        static const FieldKind kind;     \
    };
VALUE_FIELD(int32_t)
VALUE_FIELD(float)
VALUE_FIELD(bool)
VALUE_FIELD(std::string)
VALUE_FIELD(Vector2)
VALUE_FIELD(Vector3)
VALUE_FIELD(Vector4)
VALUE_FIELD(Color)
#undef VALUE_FIELD

template <class E>
requires std::is_enum_v<E>
struct FieldKindOf<E> {
    static bool Read(void* field, std::string_view text) {
        int32_t number = 0;
        if (FieldKindOf<int32_t>::kind.read(&number, text)) {
            *static_cast<E*>(field) = static_cast<E>(number);
            return true;
        }
        if constexpr (requires { EnumNames<E>::names; }) {
            for (const auto& [name, value] : EnumNames<E>::names) {
                if (text == name) return *static_cast<E*>(field) = value, true;
            }
        }
        return false;
    }
    static constexpr FieldKind kind{&Read, nullptr, [](void* to, const void* from, const CloneMap&) {
                                        *static_cast<E*>(to) = *static_cast<const E*>(from);
                                    }};
};

// A component on the node (or, for Ref<SceneObject>, the node itself).
template <class T>
T* OnNode(SceneObject& node) {
    if constexpr (std::is_same_v<T, SceneObject>) {
        return &node;
    } else {
        return dynamic_cast<T*>(FindComponent(node, [](Component* c) { return dynamic_cast<T*>(c) != nullptr; }));
    }
}

template <class T>
struct FieldKindOf<Ref<T>> {
    static constexpr FieldKind kind{
        nullptr, [](void* field, SceneObject& node) { return bool(*static_cast<Ref<T>*>(field) = OnNode<T>(node)); },
        [](void* to, const void* from, const CloneMap& map) {
            *static_cast<Ref<T>*>(to) = map.At(static_cast<const Ref<T>*>(from)->Get());
        }};
};

template <class T>
struct FieldKindOf<std::vector<Ref<T>>> {
    static constexpr FieldKind kind{nullptr,
                                    [](void* field, SceneObject& node) {
                                        T* found = OnNode<T>(node);
                                        if (found) static_cast<std::vector<Ref<T>>*>(field)->push_back(found);
                                        return found != nullptr;
                                    },
                                    [](void* to, const void* from, const CloneMap& map) {
                                        auto& copies = *static_cast<std::vector<Ref<T>>*>(to);
                                        copies.clear();
                                        for (const auto& ref : *static_cast<const std::vector<Ref<T>>*>(from)) {
                                            copies.push_back(map.At(ref.Get()));
                                        }
                                    },
                                    true};
};

struct ScriptField {
    const char* name;
    std::size_t offset;
    const FieldKind* kind;
};

// A component class that layouts, tables and hosts know by name.
struct ScriptClass {
    using Caster = void* (*)(Component*);

    ScriptClass(const char* name, Component* (*make)(), Caster cast, std::span<const ScriptField> fields,
                std::span<const ScriptOperation> operations);

    // Null when no class of that name is registered.
    static const ScriptClass* Find(std::string_view name);
    // The registered ones among the component's class and its bases; found once per class.
    static std::span<const ScriptClass* const> Of(Component& component);
    static std::vector<const ScriptClass*> All();

    const char* const name;
    Component* (*const make)();
    const Caster cast;
    const std::span<const ScriptField> fields;
    const std::span<const ScriptOperation> operations;
};

const ScriptOperation* FindOperation(Component& component, std::string_view name);
// The field's place in the component and its kind, bases included.
std::pair<void*, const ScriptField*> FindField(Component& component, std::string_view name);
void CopyFields(Component& to, Component& from, const CloneMap& map);

template <class C>
constexpr ScriptOperation Operation(const char* name, void (C::*f)()) {
    return {.name = name, .plain = static_cast<void (Component::*)()>(f)};
}
template <class C>
constexpr ScriptOperation Operation(const char* name, void (C::*f)(SceneObject*)) {
    return {.name = name, .sent = static_cast<void (Component::*)(SceneObject*)>(f)};
}
template <class C>
constexpr ScriptOperation Operation(const char* name, void (C::*f)(SceneObject*, bool)) {
    return {.name = name, .flag = static_cast<void (Component::*)(SceneObject*, bool)>(f)};
}
template <class C>
constexpr ScriptOperation Operation(const char* name, void (C::*f)(SceneObject*, Vector2)) {
    return {.name = name, .move = static_cast<void (Component::*)(SceneObject*, Vector2)>(f)};
}
template <class C>
constexpr ScriptOperation Operation(const char* name, void (C::*f)(SceneObject*, std::string)) {
    return {.name = name, .text = static_cast<void (Component::*)(SceneObject*, std::string)>(f)};
}

// Registers a component class with the public fields and operations that layouts use, in its .cpp:
//     SCRIPT(ArenaCurrent, (DegreeValue, OpponentsName), (BuyBtnCallBack, ShowTips))
// Registered fields are also what a clone copies. Those of a registered base class come along by themselves.
#define SCRIPT_FIELD(C, x) {#x, offsetof(C, x), &FieldKindOf<decltype(C::x)>::kind},
#define SCRIPT_OPERATION(C, x) Operation<C>(#x, &C::x),
#define SCRIPT(C, fields, operations)                                                                \
    static const ScriptField C##Fields[] = {EACH(SCRIPT_FIELD, C, UNPACK fields){}};                 \
    static const ScriptOperation C##Operations[] = {EACH(SCRIPT_OPERATION, C, UNPACK operations){}}; \
    static const ScriptClass C##Script{#C, &ComponentMaker::Make<C>,                                 \
                                       [](Component* c) -> void* { return dynamic_cast<C*>(c); },    \
                                       std::span(C##Fields).first(std::size(C##Fields) - 1),         \
                                       std::span(C##Operations).first(std::size(C##Operations) - 1)};

/*
 * Keeps a process-wide table of component classes by name and uses it to reach the operations and
 * fields of live components. ScriptClass constructors fill the table; a lookup asks Of for the
 * registered classes that a component can be cast to, then scans their lists. The second half
 * turns layout text into values and defines the FieldKind entries that read and copy such fields.
 * A class must be registered before Of first sees a component of that type, since the answer is
 * cached.
 */
#include "platform/objects/script.h"

#include <typeindex>

#include "platform/base/text.h"
#include "platform/objects/scene_object.h"

// Calls the first form that is set. A value of another type than the form takes becomes false, a
// zero vector or an empty text: a notice without a value gives a flag operation false.
void ScriptOperation::Call(Component& target, SceneObject* sender, const NoticeValue& value) const {
    if (plain)
        (target.*plain)();
    else if (sent)
        (target.*sent)(sender);
    else if (flag)
        (target.*flag)(sender, std::holds_alternative<bool>(value) && std::get<bool>(value));
    else if (move)
        (target.*move)(sender, std::holds_alternative<Vector2>(value) ? std::get<Vector2>(value) : Vector2{});
    else if (text)
        (target.*text)(sender, std::holds_alternative<std::string>(value) ? std::get<std::string>(value) : "");
}

// Not a template, so that script.h can search a node while SceneObject is only declared there.
Component* FindComponent(SceneObject& node, const std::function<bool(Component*)>& matches) {
    for (Component* component : node.Components()) {
        if (matches(component)) return component;
    }
    return nullptr;
}

// ---- Classes by name

namespace {
std::map<std::string_view, const ScriptClass*>& Classes() {
    // Built on first use, because static ScriptClass objects in other files may register before
    // this file's statics exist. The keys only view the names, which must stay alive.
    static std::map<std::string_view, const ScriptClass*> classes;
    return classes;
}
}  // namespace

ScriptClass::ScriptClass(const char* name_, Component* (*make_)(), Caster cast_, std::span<const ScriptField> fields_,
                         std::span<const ScriptOperation> operations_)
    : name(name_), make(make_), cast(cast_), fields(fields_), operations(operations_) {
    if (!Classes().emplace(name, this).second) {
        PlatformLog(LogKind::Error, std::string("two component classes are named ") + name);
        std::abort();
    }
}

const ScriptClass* ScriptClass::Find(std::string_view name) {
    const auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}

std::vector<const ScriptClass*> ScriptClass::All() {
    std::vector<const ScriptClass*> all;
    for (const auto& [name, known] : Classes()) all.push_back(known);
    return all;
}

std::span<const ScriptClass* const> ScriptClass::Of(Component& component) {
    // Keyed by the most derived type. Map entries keep their address as the map grows, so spans
    // handed out earlier stay valid.
    static std::unordered_map<std::type_index, std::vector<const ScriptClass*>> cache;
    const auto [entry, isNew] = cache.try_emplace(typeid(component));
    if (isNew) {
        for (const auto& [name, known] : Classes()) {
            if (known->cast(&component)) entry->second.push_back(known);
        }
    }
    return entry->second;
}

// Classes come in order of their names, not derived before base: if two of them share an operation
// name, the class whose name sorts first wins.
const ScriptOperation* FindOperation(Component& component, std::string_view name) {
    for (const ScriptClass* known : ScriptClass::Of(component)) {
        for (const ScriptOperation& operation : known->operations) {
            if (name == operation.name) return &operation;
        }
    }
    return nullptr;
}

std::pair<void*, const ScriptField*> FindField(Component& component, std::string_view name) {
    for (const ScriptClass* known : ScriptClass::Of(component)) {
        for (const ScriptField& field : known->fields) {
            // The offset counts from the start of the class that registered the field, so the cast
            // must come first.
            if (name == field.name) return {static_cast<char*>(known->cast(&component)) + field.offset, &field};
        }
    }
    return {nullptr, nullptr};
}

// Both components need the same registered classes, as the casts of the target are not checked.
// The map must already hold the whole copied tree: a reference it lacks keeps pointing at the
// original.
void CopyFields(Component& to, Component& from, const CloneMap& map) {
    for (const ScriptClass* known : ScriptClass::Of(from)) {
        auto* target = static_cast<char*>(known->cast(&to));
        const auto* source = static_cast<const char*>(known->cast(&from));
        for (const ScriptField& field : known->fields) {
            field.kind->copy(target + field.offset, source + field.offset, map);
        }
    }
}

// ---- Values

namespace {
bool Parse(std::string_view text, int32_t& value) {
    const auto number = ReadInt(text);
    if (number) value = *number;
    return number.has_value();
}
bool Parse(std::string_view text, float& value) {
    const auto number = ReadFloat(text);
    if (number) value = *number;
    return number.has_value();
}
bool Parse(std::string_view text, bool& value) {
    const auto flag = ReadBool(text);
    if (flag) value = *flag;
    return flag.has_value();
}
bool Parse(std::string_view text, std::string& value) {
    value = text;
    return true;
}
// Needs exactly N pieces and writes them one by one: "1,2,x" for a Vector3 changes x and y, then
// returns false.
template <std::size_t N>
bool ParseParts(std::string_view text, std::array<float*, N> parts) {
    const auto pieces = Split(text, ',');
    if (pieces.size() != N) return false;
    for (std::size_t i = 0; i < N; ++i) {
        if (!Parse(pieces[i], *parts[i])) return false;
    }
    return true;
}
bool Parse(std::string_view text, Vector2& v) { return ParseParts<2>(text, {&v.x, &v.y}); }
bool Parse(std::string_view text, Vector3& v) { return ParseParts<3>(text, {&v.x, &v.y, &v.z}); }
bool Parse(std::string_view text, Vector4& v) { return ParseParts<4>(text, {&v.x, &v.y, &v.z, &v.w}); }
bool Parse(std::string_view text, Color& value) {
    const auto color = Color::Read(text);
    if (color) value = *color;
    return color.has_value();
}

template <class T>
bool ReadValue(void* field, std::string_view text) {
    return Parse(text, *static_cast<T*>(field));
}
template <class T>
bool ReadValues(void* field, std::string_view text) {
    // Collected aside, so a bad piece leaves the field's old list whole. "1,2;3,4" makes two
    // Vector2; empty text makes an empty list.
    std::vector<T> values;
    for (const auto& piece : text.empty() ? std::vector<std::string>{} : Split(text, ';')) {
        T value{};
        if (!Parse(piece, value)) return false;
        values.push_back(std::move(value));
    }
    *static_cast<std::vector<T>*>(field) = std::move(values);
    return true;
}
template <class T>
void CopyValue(void* to, const void* from, const CloneMap&) {
    *static_cast<T*>(to) = *static_cast<const T*>(from);
}
}  // namespace

// A further value type needs a Parse overload above, a line here and one in script.h.
#define VALUE_FIELD(T)                                                           \
    const FieldKind FieldKindOf<T>::kind{&ReadValue<T>, nullptr, &CopyValue<T>}; \
    const FieldKind FieldKindOf<std::vector<T>>::kind{&ReadValues<T>, nullptr, &CopyValue<std::vector<T>>, true};
VALUE_FIELD(int32_t)
VALUE_FIELD(float)
VALUE_FIELD(bool)
VALUE_FIELD(std::string)
VALUE_FIELD(Vector2)
VALUE_FIELD(Vector3)
VALUE_FIELD(Vector4)
VALUE_FIELD(Color)
#undef VALUE_FIELD

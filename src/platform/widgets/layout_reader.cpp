/*
 * Turns a layout's XML into node data in which parts, repetitions and $names are already worked
 * out, so that building needs no XML. Element does what applies to all elements and hands each
 * repetition to OneElement, which makes a node, opens a part or adds a component to the node
 * around it. A part is read anew for each use, in a Scope with its parameters and the way back to
 * the user's content. Values are tried on a probe component here, so bad ones show up before the
 * build. Faults are gathered and reading goes on; only XML that can't be parsed throws.
 */
#include <pugixml.hpp>

#include "platform/widgets/layout_data.h"
#include "platform/widgets/look.h"

// A parsed file; other layouts use it as a part.
struct LayoutSource {
    const std::string* file = nullptr;
    pugi::xml_document document;
    // The offset at which each line begins, ascending from 0.
    std::vector<std::ptrdiff_t> lineStarts;

    Spot At(const pugi::xml_node& node) const {
        // The first line that starts behind the node; its index is the node's line counted from 1.
        // With starts 0, 10 and 25, offset 12 gives 2.
        const auto line = std::upper_bound(lineStarts.begin(), lineStarts.end(), node.offset_debug());
        return {file, static_cast<int32_t>(line - lineStarts.begin())};
    }
};

namespace {
const std::string* Keep(const std::string& file) {
    static auto* names = new std::map<std::string, std::string>;
    // Entries of a map don't move when others are added, so the pointer stays valid, and a name
    // met again gives the same one.
    return &names->emplace(file, file).first->second;
}

// The elements that the format knows by itself, and their components.
struct ElementKind {
    std::string_view name;
    std::array<std::string_view, 2> classes;
};
// Components are added in the order given here, and empty entries are skipped. Row and Column are
// both tables; ReadNode gives them different defaults by their names.
constexpr ElementKind kElements[] = {
    {"Node", {}},
    {"Widget", {"Widget"}},
    {"Label", {"Label"}},
    {"Sprite", {"Sprite"}},
    {"Picture", {"TextureWidget"}},
    {"Panel", {"DrawPanel"}},
    {"Scroll", {"DrawPanel", "ScrollView"}},
    {"Grid", {"Grid"}},
    {"Table", {"Table"}},
    {"Row", {"Table"}},
    {"Column", {"Table"}},
    {"Touch", {"Widget", "BoxCollider"}},
};

// The toolkit's own classes: their references may stay empty.
constexpr std::string_view kToolkit[] = {"Button",      "Toggle",     "Slider",      "InputField",
                                         "CountPicker", "DropDown",   "ScrollView",  "DragScroll",
                                         "DragItem",    "SpinByDrag", "UISpriteBase"};

constexpr std::pair<std::string_view, WidgetNotice> kNotices[] = {
    {"click", WidgetNotice::Click},       {"press", WidgetNotice::Press},   {"drag", WidgetNotice::Drag},
    {"dragOut", WidgetNotice::DragOut},   {"change", WidgetNotice::Change}, {"submit", WidgetNotice::Submit},
    {"finished", WidgetNotice::Finished}, {"event", WidgetNotice::Event}};

struct Attribute {
    std::string name, value;
    Spot spot;
};
using Attributes = std::vector<Attribute>;

// The pointer is good only until the vector changes.
Attribute* Find(Attributes& attributes, std::string_view name) {
    const auto found =
        std::find_if(attributes.begin(), attributes.end(), [&](const auto& a) { return a.name == name; });
    return found == attributes.end() ? nullptr : &*found;
}
// Takes the attribute out of the list, so what is left at the end is what still has to be read.
std::optional<Attribute> Take(Attributes& attributes, std::string_view name) {
    Attribute* found = Find(attributes, name);
    if (!found) return std::nullopt;
    Attribute taken = std::move(*found);
    attributes.erase(attributes.begin() + (found - attributes.data()));
    return taken;
}

// What "$name" stands for, and what is put in place of <Content/>.
struct Scope {
    // Later entries hide earlier ones of the same name.
    std::vector<std::pair<std::string, std::string>> values;
    // These three go together: content is read with the file and the scope of the place of use, so
    // a $name in it means what it means there. contentScope points to a scope on the caller's
    // stack and is good only while the part is being read.
    const LayoutSource* contentSource = nullptr;
    pugi::xml_node content;
    const Scope* contentScope = nullptr;
    Spot use;  // of the part that this is the inside of

    const std::string* Find(std::string_view name) const {
        // Backwards, so that the $i of an inner repetition hides that of an outer one.
        for (auto at = values.rbegin(); at != values.rend(); ++at) {
            if (at->first == name) return &at->second;
        }
        return nullptr;
    }
};

bool IsNameLetter(char c) { return std::isalnum(static_cast<unsigned char>(c)) != 0; }

class Reader {
public:
    Reader(Layout::Data& data) : m_data(data) {}

    void ReadRoot() {
        const LayoutSource& source = *m_data.source;
        pugi::xml_node root = source.document.document_element();
        // Leaves root empty, which the builder's callers take as nothing to build.
        if (root.name() == std::string_view("Parts")) return;
        // Element adds what it reads to a parent, so the outermost node needs one for the moment.
        NodeData holder;
        Scope scope;
        if (root.name() == std::string_view("Part")) {
            // A part opened as a layout by itself has no user, so its parameters keep their
            // defaults.
            for (const auto& parameter : root.attributes())
                scope.values.emplace_back(parameter.name(), parameter.value());
            root = root.first_child();
            while (root && root.type() != pugi::node_element) root = root.next_sibling();
        }
        Element(source, root, scope, {}, holder, 0);
        if (!holder.children.empty()) m_data.root = std::move(holder.children.front());
        // A repeated outermost element or a part with several nodes can give more than one; the
        // first is kept.
        if (holder.children.size() > 1) Fault(source.At(root), "a layout has one outermost node");
    }

private:
    // Fields that have no node here.
    static void LeaveOut(NodeData::ComponentData& component, const std::string& fields) {
        // Unknown names are passed over without a fault, because a node's "absent" is tried on all
        // of its components.
        for (const std::string& field : Split(fields, ';')) {
            std::erase_if(component.byName,
                          [&](const auto* known) { return component.info->FindField(field) == known; });
        }
    }
    void Fault(const Spot& spot, std::string text) { m_data.faults.push_back(spot.Fault(std::move(text))); }

    std::string Substitute(std::string_view text, const Scope& scope, const Spot& spot) {
        std::string result;
        for (std::size_t at = 0; at < text.size();) {
            // A name ends at the first character that is no letter or digit: with i = 3, "Row$i_x"
            // gives "Row3_x". What is put in isn't searched for $ again.
            if (text[at] != '$') {
                result += text[at++];
                continue;
            }
            std::size_t end = ++at;
            while (end < text.size() && IsNameLetter(text[end])) ++end;
            const std::string name(text.substr(at, end - at));
            if (const std::string* value = scope.Find(name))
                result += *value;
            else
                Fault(spot, "$" + name + " stands for nothing here");
            at = end;
        }
        return result;
    }

    // ---- Elements

    void Element(const LayoutSource& source, pugi::xml_node xml, const Scope& scope, const Attributes& overrides,
                 NodeData& parent, int depth) {
        if (!xml || xml.type() != pugi::node_element) return;
        Spot spot = source.At(xml);
        // Outside of parts useFile stays null, and a fault then names just the line itself.
        spot.useFile = scope.use.file;
        spot.useLine = scope.use.line;
        // This ends a part that uses itself. Each level of nesting counts, so plain elements
        // nested deeper than 40 are stopped as well.
        if (depth > 40) return Fault(spot, "parts are put into each other without end");
        const std::string_view element = xml.name();
        if (element == "Part" && depth > 0) return;  // read where it is used
        if (element == "Content") {
            // Read in the user's scope, so it doesn't see the part's parameters. Where a use has
            // no content, the loop makes no turn and the two pointers aren't touched.
            for (const pugi::xml_node child : scope.content) {
                Element(*scope.contentSource, child, *scope.contentScope, {}, parent, depth + 1);
            }
            return;
        }

        // Repeated elements differ in $i (1, 2, …) and $it (the pieces of "each").
        std::vector<std::string> pieces(1);
        bool isRepeated = false;
        if (const auto each = xml.attribute("each")) {
            const std::string all = Substitute(each.value(), scope, spot);
            // An empty "each" makes no element at all. With each="a;b" the second turn has $i = 2
            // and $it = b.
            pieces = all.empty() ? std::vector<std::string>{} : Split(all, ';');
            isRepeated = true;
        } else if (const auto count = xml.attribute("count")) {
            const auto number = ReadInt(Substitute(count.value(), scope, spot));
            if (!number || *number < 0 || *number > 1000) return Fault(spot, "count is no number from 0 to 1000");
            pieces.resize(static_cast<std::size_t>(*number));
            isRepeated = true;
        }
        for (std::size_t i = 0; i < pieces.size(); ++i) {
            // A fresh copy for each turn, so $i and $it of one turn don't reach the next.
            Scope own = scope;
            if (isRepeated) {
                own.values.emplace_back("i", ToText(i + 1));
                own.values.emplace_back("it", pieces[i]);
            }
            Attributes attributes;
            bool isLeftOut = false;
            for (const auto& attribute : xml.attributes()) {
                const std::string_view name = attribute.name();
                if (name == "each" || name == "count") continue;
                std::string value = Substitute(attribute.value(), own, spot);
                if (name == "if") {
                    // Tested after $names are put in, so if="$wide" leaves the element out when
                    // the parameter is empty, false or 0.
                    isLeftOut = value.empty() || value == "false" || value == "0";
                    continue;
                }
                // name="Item" becomes Item_1, Item_2, the form that BindByName gathers into a
                // list. The text before substitution is searched, as $i is already replaced in
                // value; $it counts too, for it begins with $i.
                if (name == "name" && isRepeated &&
                    std::string_view(attribute.value()).find("$i") == std::string_view::npos) {
                    value += "_" + ToText(i + 1);
                }
                attributes.push_back({std::string(name), std::move(value), spot});
            }
            if (isLeftOut) continue;
            if (isRepeated && !Find(attributes, "name")) {
                attributes.push_back({"name", std::string(element) + "_" + ToText(i + 1), spot});
            }
            // What the use of a part gives goes over what the part's node says. "with" and
            // "script" are lists of classes, so there both are kept.
            for (const Attribute& given : overrides) {
                Attribute* there = Find(attributes, given.name);
                if (!there)
                    attributes.push_back(given);
                else if (given.name == "with" || given.name == "script")
                    there->value += " " + given.value;
                else
                    *there = given;
            }
            OneElement(source, xml, own, std::move(attributes), parent, depth, spot);
        }
    }

    // Looks for the name among the built-in elements, then the parts, then the component classes.
    // A part therefore can't replace a built-in element, but it hides a class of its name.
    void OneElement(const LayoutSource& source, pugi::xml_node xml, const Scope& scope, Attributes attributes,
                    NodeData& parent, int depth, const Spot& spot) {
        const std::string_view element = xml.name();
        const auto kind = std::find_if(std::begin(kElements), std::end(kElements),
                                       [&](const ElementKind& known) { return known.name == element; });
        if (kind != std::end(kElements)) {
            NodeData node = ReadNode(*kind, std::move(attributes), spot);
            // Children come before FinishNode, because a component element among them adds to this
            // node, and FinishNode looks at all its components.
            for (const pugi::xml_node child : xml) Element(source, child, scope, {}, node, depth + 1);
            FinishNode(node);
            parent.children.push_back(std::move(node));
            return;
        }
        if (const auto [partSource, part] = FindPart(source, element); part) {
            // Starts empty, so a part sees its own parameters and none of the user's $names.
            Scope inner;
            inner.contentSource = &source;
            inner.content = xml;
            inner.contentScope = &scope;
            // A part within a part keeps the outermost use, so faults point to the layout that
            // started it.
            inner.use = scope.use.file ? scope.use : spot;
            // The attributes of the part's element are its parameters, and their values are the
            // defaults. A given one is taken out of the list, so it isn't passed on to the node as
            // well.
            for (const auto& parameter : part.attributes()) {
                if (parameter.name() == std::string_view("name")) continue;
                const auto given = Take(attributes, parameter.name());
                inner.values.emplace_back(parameter.name(), given ? given->value : parameter.value());
            }
            if (!Find(attributes, "name")) attributes.push_back({"name", std::string(element), spot});
            bool isFirst = true;  // what the use adds belongs to the part's first node
            // A file of its own may hold the node directly, without a Part around it; then its
            // root element is what gets read.
            const bool isWhole = part.name() != std::string_view("Part");
            if (isWhole) return Element(*partSource, part, inner, attributes, parent, depth + 1);
            for (const pugi::xml_node child : part) {
                if (child.type() != pugi::node_element) continue;
                Element(*partSource, child, inner, isFirst ? attributes : Attributes{}, parent, depth + 1);
                isFirst = false;
            }
            return;
        }
        if (ClassInfo::Find(element)) {
            // Adds to the node around it and makes no object of its own.
            NodeData::ComponentData* component = AddComponent(parent, element, spot);
            for (const Attribute& attribute : attributes) {
                if (attribute.name == "name") continue;  // that of the part it came from
                if (attribute.name == "absent") {
                    LeaveOut(*component, attribute.value);
                } else if (!SetField(*component, attribute.name, attribute)) {
                    Fault(attribute.spot, Format("{0} has no field {1}", element, attribute.name));
                }
            }
            return;
        }
        Fault(spot, Format("no widget, part or component is named {0}", element));
    }

    // Parts stand in the same file, in the file of common parts, or in a file of their own.
    std::pair<const LayoutSource*, pugi::xml_node> FindPart(const LayoutSource& source, std::string_view name) {
        const auto in = [&](const LayoutSource& from) -> pugi::xml_node {
            for (const pugi::xml_node part : from.document.document_element().children("Part")) {
                if (part.attribute("name").value() == name) return part;
            }
            return {};
        };
        // The file's own part goes before a common one of the same name, and a common one before a
        // file of that name.
        if (const auto part = in(source)) return {&source, part};
        for (const std::string_view file : {std::string_view("Parts"), name}) {
            // A file isn't loaded from within its own reading.
            if (*source.file == file || !AssetStore::Get().Has(file)) continue;
            // A source that is itself a file of parts has been searched above and doesn't go on to
            // the common one.
            if (source.document.document_element().name() == std::string_view("Parts") && file == "Parts") continue;
            const auto layout = AssetStore::Get().Load<Layout>(file);
            if (!layout) continue;
            // The result points into this layout's document, so it is good only while the layout
            // is held.
            const LayoutSource* from = layout->GetData().source.get();
            if (file == "Parts") {
                if (const auto part = in(*from)) return {from, part};
            } else {
                return {from, from->document.document_element()};
            }
        }
        return {};
    }

    // ---- Nodes

    NodeData ReadNode(const ElementKind& kind, Attributes attributes, const Spot& spot) {
        NodeData node;
        node.spot = spot;
        const auto name = Take(attributes, "name");
        node.name = name ? name->value : std::string(kind.name);
        // Paths use / to step to a child, so such a name could not be reached by one.
        if (node.name.find('/') != std::string::npos) Fault(spot, "a name holds no /");

        // Names a class to be used in place of one that it extends, whether that is built into the
        // element or listed in "with" or "script".
        const auto replacement = Take(attributes, "class");
        for (std::string_view known : kind.classes) {
            if (known.empty()) continue;
            if (replacement && ClassInfo::Find(replacement->value) && ClassInfo::Find(replacement->value)->IsA(known)) {
                known = replacement->value;
            }
            AddComponent(node, known, spot);
        }
        const auto addAll = [&](std::string_view list) {
            const auto classes = Take(attributes, list);
            for (const std::string& each : classes ? Split(classes->value, ' ') : std::vector<std::string>{}) {
                if (each.empty()) continue;
                std::string own = each;
                if (replacement && ClassInfo::Find(replacement->value) &&
                    ClassInfo::Find(replacement->value)->IsA(each)) {
                    own = replacement->value;
                }
                // This is the border at which a search by name for a script above stops. An
                // unknown class gives null and doesn't set it.
                if (AddComponent(node, own, classes->spot) && list == "script") node.isScripted = true;
            }
        };
        addAll("with");
        addAll("script");
        if (replacement) {
            // A replacement that took nobody's place is a fault; an unknown class name ends here
            // too.
            const bool isUsed = std::any_of(node.components.begin(), node.components.end(),
                                            [&](const auto& c) { return c.info->known->name == replacement->value; });
            if (!isUsed) Fault(replacement->spot, replacement->value + " is no kind of " + std::string(kind.name));
        }

        if (kind.name == "Column") SetDefault(node, attributes, "columns", "1");
        if (kind.name == "Row") SetDefault(node, attributes, "cellAlignment", "Left");
        if (kind.name == "Scroll") SetDefault(node, attributes, "isClipped", "true");
        if (kind.name == "Label") SetDefault(node, attributes, "color", "paper");
        if (kind.name == "Panel" || kind.name == "Scroll") {
            // Depths rise in reading order, so a panel lies below those inside it and those after
            // it. One with a depth of its own still uses up a number.
            SetDefault(node, attributes, "depth", ToText(m_panels));
            ++m_panels;
        }
        for (const Attribute& attribute : attributes) ReadAttribute(node, attribute);
        return node;
    }

    void SetDefault(NodeData& node, Attributes& attributes, const char* name, std::string value) {
        // Put in front, so that an attribute that writes the same field in another way is read
        // later and replaces the default in SetField.
        if (!Find(attributes, name)) attributes.insert(attributes.begin(), {name, std::move(value), node.spot});
    }

    void ReadAttribute(NodeData& node, const Attribute& attribute) {
        const std::string& name = attribute.name;
        const std::string& value = attribute.value;
        const auto length = [&](std::optional<Length>& to) {
            // An empty length counts as not given, so a part can pass on x="$x" with an empty
            // default.
            if (value.empty()) return;
            to = ReadLength(value);
            if (!to) Fault(attribute.spot, Format("{0}=\"{1}\" is no length", name, value));
        };
        const auto read = [&](auto& to) {
            using Value = std::remove_cvref_t<decltype(to)>;
            if (!FieldKindOf<Value>::kind.read(&to, value)) {
                Fault(attribute.spot, Format("{0}=\"{1}\" can't be read", name, value));
            }
        };
        if (name == "x") return length(node.x);
        if (name == "y") return length(node.y);
        if (name == "w") return length(node.width);
        if (name == "h") return length(node.height);
        if (name == "right") return length(node.right);
        if (name == "bottom") return length(node.bottom);
        if (name == "z") return read(node.z);
        if (name == "rotate") return read(node.rotation);
        if (name == "layer") return read(node.layer);
        if (name == "active") return read(node.isActive);
        if (name == "template") return read(node.isTemplate);
        if (name == "alpha") return read(node.alpha.emplace());
        if (name == "scale") {
            // A single number holds for all axes: "0.5" gives (0.5, 0.5, 0.5). Anything else is
            // read as a vector.
            if (const auto all = ReadFloat(value))
                node.scale = {*all, *all, *all};
            else
                read(node.scale);
            return;
        }
        if (name == "touch") {  // a collider, at least so large
            if (value.empty()) return;
            // "true" asks for no least size and is written as 0. A BoxCollider that is already
            // there is used again.
            NodeData::ComponentData* collider = AddComponent(node, "BoxCollider", attribute.spot);
            if (!SetField(*collider, "least", {"least", value == "true" ? "0" : value, attribute.spot})) return;
            return;
        }
        // The classes of "with" and "script" have been added by now, so their fields are covered.
        // Component elements inside the node come later and have an "absent" of their own.
        if (name == "absent") {
            for (auto& component : node.components) LeaveOut(component, value);
            return;
        }
        for (const auto& [word, notice] : kNotices) {
            if (name != word) continue;
            // One notice may start several operations: click="Save;Close" makes two wires in this
            // order.
            for (const std::string& operation : value.empty() ? std::vector<std::string>{} : Split(value, ';')) {
                node.wires.push_back({notice, operation, attribute.spot});
            }
            return;
        }
        // There is no return here: the node's pivot decides its place, and a component that has
        // such a field gets the value too. If none has one, that is no fault.
        if (name == "pivot") read(node.pivot.emplace());
        if (name == "enabled") {
            for (auto& component : node.components) {
                if (component.info->IsA("Button")) read(component.isEnabled);
            }
            return;
        }
        // "80,60" gives width and height. For "80" front and back are the same piece, so both
        // become 80.
        if (name == "cell" && SetAny(node, {"cellWidth", Split(value, ',').front(), attribute.spot})) {
            SetAny(node, {"cellHeight", Split(value, ',').back(), attribute.spot});
            return;
        }
        if (!SetAny(node, attribute) && name != "pivot") {
            Fault(attribute.spot, Format("{0} has no attribute {1}", node.name, name));
        }
        // Keeps Measure from choosing the sliced type for a sprite with a border.
        if (name == "type") node.hasType = true;
    }

    // "size", or "Button.label" where several components have such a field.
    bool SetAny(NodeData& node, const Attribute& attribute) {
        const std::size_t dot = attribute.name.find('.');
        const std::string_view owner = dot == std::string::npos ? "" : std::string_view(attribute.name).substr(0, dot);
        const std::string_view field = std::string_view(attribute.name).substr(dot == std::string::npos ? 0 : dot + 1);
        // The first component with such a field takes the value. The owner may also be named by a
        // base class, as IsA decides.
        for (auto& component : node.components) {
            if (!owner.empty() && !component.info->IsA(owner)) continue;
            if (SetField(component, field, attribute)) return true;
        }
        return false;
    }

    // False means only that the class has no such field. A value that can't be read is reported
    // here and still gives true, so that no other component is tried and the fault isn't told
    // twice.
    bool SetField(NodeData::ComponentData& component, std::string_view name, const Attribute& attribute) {
        const ClassInfo::Field* field = component.info->FindField(name);
        if (!field) return false;
        // An attribute ends the search by name even if it is empty; the reference then stays
        // unbound.
        std::erase(component.byName, field);
        if (field->IsReference()) {
            if (!attribute.value.empty()) component.references.push_back({field, attribute.value, attribute.spot});
            return true;
        }
        std::string value = attribute.value;
        // A colour may be named as in Look; it is kept as six hex digits, so red 255, green 128
        // and blue 0 become FF8000.
        if (field->field->kind == &FieldKindOf<Color>::kind) {
            if (const auto color = Look::Find(value)) {
                const Color32 parts = color->To32();
                char hex[8];
                std::snprintf(hex, sizeof hex, "%02X%02X%02X", parts.r, parts.g, parts.b);
                value = hex;
            }
        } else if (field->field->kind == &FieldKindOf<Vector2>::kind && ReadFloat(value)) {
            // One number holds for both axes: "5" becomes "5,5".
            value += "," + value;
        }
        // The probe is shared by the whole class and written over each time. It only tells whether
        // the text can be read; the build reads it again into the real component.
        if (!field->field->kind->read(field->In(*component.info->probe), value)) {
            Fault(attribute.spot, Format("{0}=\"{1}\" can't be read", attribute.name, attribute.value));
            return true;
        }
        // The last value of a field wins, so a default is replaced by what comes after it.
        std::erase_if(component.values, [&](const auto& setting) { return setting.field == field; });
        component.values.push_back({field, std::move(value), attribute.spot});
        return true;
    }

    NodeData::ComponentData* AddComponent(NodeData& node, std::string_view name, const Spot& spot) {
        const ClassInfo* info = ClassInfo::Find(name);
        if (!info) {
            Fault(spot, "no component class is named " + std::string(name));
            return nullptr;
        }
        // A class of the game's own takes the place of the one that it extends: there is one button, one panel control.
        const auto extended = std::find_if(node.components.begin(), node.components.end(), [&](const auto& there) {
            // Asking again for a BoxCollider gives the one there is. Another class asked for twice
            // is added twice.
            return there.info == info ? name == "BoxCollider" : info->IsA(there.info->known->name);
        });
        if (extended != node.components.end() && extended->info == info) return &*extended;
        NodeData::ComponentData component{info, {}, {}, {}, true, spot};
        for (const ClassInfo::Field& field : info->fields) {
            const bool mayBeEmpty =
                std::find(std::begin(kToolkit), std::end(kToolkit), field.owner->name) != std::end(kToolkit);
            // These must find a node by their name unless an attribute or "absent" takes them out
            // of the list.
            if (field.IsReference() && !mayBeEmpty) component.byName.push_back(&field);
        }
        if (extended != node.components.end()) {
            *extended = std::move(component);
            // The new class keeps the place in the order, but values set on the old one are gone.
            // ReadNode therefore settles the classes before it reads attributes.
            return &*extended;
        }
        node.components.push_back(std::move(component));
        // The pointer is good only until the next component is added to the node.
        return &node.components.back();
    }

    // Who is bound to touches can be touched; so can a list between its rows.
    void FinishNode(NodeData& node) {
        const bool hears = std::any_of(node.wires.begin(), node.wires.end(), [](const auto& wire) {
            return wire.notice == WidgetNotice::Click || wire.notice == WidgetNotice::Press ||
                   wire.notice == WidgetNotice::Drag;
        });
        const bool scrolls = std::any_of(node.components.begin(), node.components.end(),
                                         [](const auto& component) { return component.info->IsA("ScrollView"); });
        // No check is needed first, since AddComponent gives back a BoxCollider that is already
        // there.
        if (hears || scrolls) AddComponent(node, "BoxCollider", node.spot);
    }

    Layout::Data& m_data;
    // Counts over the whole layout with its parts, as one Reader reads them all.
    int32_t m_panels = 0;
};
}  // namespace

std::optional<Length> ReadLength(std::string_view text) {
    Length length;
    if (const std::size_t percent = text.find('%'); percent != text.npos) {
        const auto share = ReadFloat(text.substr(0, percent));
        if (!share) return std::nullopt;
        // "100%-80" gives a share of 1 and an offset of -80, so 220 in a parent of 300. "50%" ends
        // here with an offset of 0.
        length.share = *share / 100;
        text.remove_prefix(percent + 1);
        if (text.empty()) return length;
    }
    const auto offset = ReadFloat(text);
    if (!offset) return std::nullopt;
    length.offset = *offset;
    return length;
}

const ClassInfo* ClassInfo::Find(std::string_view name) {
    // Entries stay for good, because node data points to them and to their fields.
    static auto* known = new std::map<std::string, std::unique_ptr<ClassInfo>, std::less<>>;
    const auto found = known->find(name);
    if (found != known->end()) return found->second.get();
    const ScriptClass* script = ScriptClass::Find(name);
    // An unknown name isn't remembered, so it is looked up again the next time.
    if (!script) return nullptr;
    auto info = std::make_unique<ClassInfo>();
    info->known = script;
    info->probe = script->make();
    for (const ScriptClass* owner : ScriptClass::Of(*info->probe)) {
        // From here on others keep pointers into this vector, so it must not change once the entry
        // is in the map.
        for (const ScriptField& field : owner->fields) info->fields.push_back({owner, &field});
    }
    return known->emplace(std::string(name), std::move(info)).first->second.get();
}

const ClassInfo::Field* ClassInfo::FindField(std::string_view name) const {
    // Each prefix is tried on all fields before the next, so a field written exactly so goes
    // before one that matches without its prefix.
    for (const std::string_view prefix : {"", "m_", "m"}) {
        for (const Field& field : fields) {
            std::string_view full = field.field->name;
            if (!full.starts_with(prefix)) continue;
            full.remove_prefix(prefix.size());
            if (full == name) return &field;
            // "FillAmount" of mFillAmount is written fillAmount
            if (prefix == "m" && full.size() == name.size() && !full.empty() && full.substr(1) == name.substr(1) &&
                std::tolower(static_cast<unsigned char>(full[0])) == name[0]) {
                return &field;
            }
        }
    }
    return nullptr;
}

bool ClassInfo::IsA(std::string_view base) const {
    if (known->name == base) return true;
    const ScriptClass* other = ScriptClass::Find(base);
    // Asks whether the probe can be seen as that class, which covers bases at any distance. An
    // unknown class gives false.
    return other && other->cast(probe);
}

void ReadLayout(Layout::Data& data, const std::string& file, std::string_view xml) {
    // Set before the Reader runs, as ReadRoot takes the document from here.
    data.source = std::make_shared<LayoutSource>();
    LayoutSource& source = *data.source;
    source.file = Keep(file);
    source.lineStarts.push_back(0);
    for (std::size_t at = xml.find('\n'); at != xml.npos; at = xml.find('\n', at + 1)) {
        source.lineStarts.push_back(static_cast<std::ptrdiff_t>(at + 1));
    }
    // load_buffer works on a copy of the text, so xml need not outlive this call.
    const auto result = source.document.load_buffer(xml.data(), xml.size());
    if (!result) {
        const auto line = std::upper_bound(source.lineStarts.begin(), source.lineStarts.end(), result.offset);
        // Without a parsed document there is nothing to gather faults from, so this one goes to
        // the caller. The line is found as in LayoutSource::At.
        throw std::runtime_error(Format("line {0}: {1}", line - source.lineStarts.begin(), result.description()));
    }
    Reader(data).ReadRoot();
}

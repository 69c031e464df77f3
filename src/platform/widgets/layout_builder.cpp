/*
 * Builds scene objects from node data in two passes. The first goes down the tree, makes
 * components, sets their values, and measures and places each node within its parent's box. The
 * second binds references and operations, which has to wait because a path may lead to a node that
 * is made later. Without a fault list a template's children are put off: a stored function
 * remembers the box, the components around it and the panel depth, and a new Builder makes the
 * children on the copy.
 */
#include "platform/widgets/arrange.h"
#include "platform/widgets/label.h"
#include "platform/widgets/layout_data.h"
#include "platform/widgets/scroll_view.h"
#include "platform/widgets/sprite.h"
#include "platform/widgets/ui_root.h"

namespace {
// A node's rectangle; its object lies at the pivot's point of it.
struct Box {
    // The defaults are the parent of the outermost node: a 16:9 screen with its pivot in the
    // middle.
    float width = UiRoot::kHeight * 16 / 9, height = UiRoot::kHeight;
    // Shares of the size, x from the left and y from the bottom. In a box of 200 by 100 with this
    // pivot, Place(0, 0) gives (-100, 50).
    Vector2 pivot{0.5f, 0.5f};
    // The object's place for a point that lies so far right and down from the upper left corner.
    Vector3 Place(float x, float y) const { return {x - pivot.x * width, (1 - pivot.y) * height - y, 0}; }
};

// The cast relies on Pivot listing its values row by row from the top, each from left to right:
// column 2 in row 1 becomes 5.
Pivot MakePivot(int column, int row) { return static_cast<Pivot>(row * 3 + column); }

class Builder {
public:
    Builder(std::shared_ptr<const Layout::Data> data, std::vector<LayoutFault>* faults,
            std::vector<Ref<Component>> above)
        : m_data(std::move(data)), m_faults(faults), m_above(std::move(above)) {}

    void BuildRoot(SceneObject& root) {
        const NodeData& node = *m_data->root;
        m_root = &root;
        // A root without a layer takes that of its parent, or 5 if there is none. A layer in the
        // data still replaces it in Make.
        if (root.Layer() == 0) root.SetLayer(root.Parent() && root.Parent()->Layer() ? root.Parent()->Layer() : 5);
        Make(node, root, {}, true);
        BindAll();
    }

    // What a template kept back. The panel around it may lie higher by now.
    void BuildBelow(const NodeData& node, SceneObject& object, const Box& box, int32_t depthAround) {
        m_root = &object;
        // The copy already has its components. Listing it here binds their references and wires
        // too, now that there are children to find.
        m_built.push_back({&object, &node});
        MakeChildren(node, object, box);
        // Panel depths in the data fit the template's old surroundings. If the panel around it had
        // depth 3 and the one around the copy has 10, each panel below rises by 7.
        const int32_t rise = DepthAround(object) - depthAround;
        for (SceneObject* child : object.Children()) {
            for (DrawPanel* panel : child->AllBelow<DrawPanel>()) panel->m_depth += rise;
        }
        BindAll();
    }

private:
    void Fault(const Spot& spot, std::string text) {
        if (m_faults) m_faults->push_back(spot.Fault(std::move(text)));
    }

    // ---- Nodes and places

    void Make(const NodeData& node, SceneObject& object, const Box& parent, bool isRoot = false) {
        // A child comes here with its parent's layer. One of its own replaces that and is handed
        // on to its children.
        if (node.layer >= 0) object.SetLayer(node.layer);
        if (!node.isActive || node.isTemplate) object.SetActive(false);
        for (const auto& component : node.components) {
            // BindAll pairs components with their data by index, so they are added in the data's
            // order, and the object must not bring others of its own.
            Component* made = object.AddAsleep(component.info->known->make());
            if (!component.isEnabled) made->SetEnabled(false);
            // Values come before Measure, which asks the widget for its pivot, its size or its
            // picture.
            for (const auto& setting : component.values) Set(*made, setting);
        }
        Widget* widget = object.Get<Widget>();
        Label* label = dynamic_cast<Label*>(widget);
        auto* arrangement = object.Get<Arrangement>();
        // A box is placed by its upper left corner. Labels and arrangements are placed by their
        // pivot, as their size follows from what they hold.
        const bool isBox = !label && !arrangement;

        // Which sides it keeps to: what is left out is centred.
        const int column = node.x ? 0 : node.right ? 2 : 1, row = node.y ? 0 : node.bottom ? 2 : 1;
        Box box = Measure(node, parent, widget);
        if (node.pivot) {
            box.pivot = PivotPoint(*node.pivot);
        } else if (!isBox) {
            // The pivot sits on the side that the node keeps to: with only "right" given, column
            // is 2 and longer text grows to the left. A label takes the middle row here, so its y
            // names its vertical middle.
            const Pivot pivot = MakePivot(column, label ? 1 : row);
            box.pivot = PivotPoint(pivot);
            if (label) label->m_pivot = pivot;
            if (auto* table = dynamic_cast<Table*>(arrangement)) table->pivot = pivot;
        }
        // The outermost node stays at its anchor; its rectangle lies around it as the screen does.
        const Vector2 anchor = isRoot && node.pivot ? PivotPoint(*node.pivot) : parent.pivot;
        // The root's object isn't moved, so the pivot is chosen to bring the left edge to x. With
        // a parent 1280 wide, a centred anchor, x = 100 and a width of 400 it is (640 - 100) / 400
        // = 1.35, outside the rectangle.
        if (isRoot && isBox && node.x) box.pivot.x = (anchor.x * parent.width - node.x->Of(parent.width)) / box.width;
        if (isRoot && isBox && node.y)
            box.pivot.y = 1 - ((1 - anchor.y) * parent.height - node.y->Of(parent.height)) / box.height;
        if (auto* panel = object.Get<DrawPanel>(); panel && panel->m_isClipped) {
            // The clip centre is measured from the object, which lies at the pivot: with the pivot
            // on the left edge and a width of 200 it is 100 to the right.
            panel->m_clipSize = {box.width, box.height};
            panel->m_clipCenter = {(0.5f - box.pivot.x) * box.width, (0.5f - box.pivot.y) * box.height};
        }
        if (node.alpha) {
            if (auto* element = object.Get<UiElement>()) element->SetAlpha(*node.alpha);
        }

        m_built.push_back({&object, &node});
        // A template that is put off leaves m_built again, so nothing is bound on the template
        // itself; BuildBelow lists the copy instead.
        if (node.isTemplate && !m_faults) {
            Defer(node, object, box);
            m_built.pop_back();
        } else {
            MakeChildren(node, object, box);
        }

        object.SetLocalScale(node.scale);
        if (node.rotation != Vector3{}) object.SetLocalEuler(node.rotation);
        // The root stays where the caller has put it, so no position is set.
        if (isRoot) {
            if (arrangement) arrangement->LayOut();
            return;
        }
        Vector3 place;
        if (isBox) {
            // The left edge of the box; x goes before right. In a parent 800 wide, right = 20 and
            // a width of 200 give 580.
            const float x = node.x       ? node.x->Of(parent.width)
                            : node.right ? parent.width - node.right->Of(parent.width) - box.width
                                         : (parent.width - box.width) * 0.5f;
            const float y = node.y        ? node.y->Of(parent.height)
                            : node.bottom ? parent.height - node.bottom->Of(parent.height) - box.height
                                          : (parent.height - box.height) * 0.5f;
            // From the corner to the pivot, where the object lies: a left edge at 580 and a
            // centred pivot in a width of 200 give 680.
            place = parent.Place(x + box.pivot.x * box.width, y + (1 - box.pivot.y) * box.height);
        } else {
            // This is the place of the pivot itself, so no width is taken off: right = 20 in a
            // parent 800 wide gives 780.
            const float x = node.x       ? node.x->Of(parent.width)
                            : node.right ? parent.width - node.right->Of(parent.width)
                                         : parent.width * 0.5f;
            const float y = node.y        ? node.y->Of(parent.height)
                            : node.bottom ? parent.height - node.bottom->Of(parent.height)
                                          : parent.height * 0.5f;
            place = parent.Place(x, y);
            // GridOffset counts the shown children, so it has to come after MakeChildren.
            if (auto* grid = dynamic_cast<Grid*>(arrangement)) place = place + GridOffset(*grid, column, row);
        }
        place.z = node.z;
        object.SetLocalPosition(place);
        if (arrangement) arrangement->LayOut();
    }

    static Box Measure(const NodeData& node, const Box& parent, Widget* widget) {
        Box box;
        if (widget) box.pivot = PivotPoint(widget->GetPivot());
        // An own size wins; without one, two given sides span what lies between them; otherwise
        // the fallback holds. In 800, "50%" gives 400, while x = 20 and right = 30 give 750.
        const auto size = [](const auto& own, const auto& from, const auto& to, float whole, float otherwise) {
            if (own) return own->Of(whole);
            if (from && to) return whole - from->Of(whole) - to->Of(whole);
            return otherwise;
        };
        if (auto* label = dynamic_cast<Label*>(widget)) {
            // A width or both sides make a label wrap; without them this is 0 and m_wrap stays as
            // it was. It is set before Width and Height are asked, so that they can take it into
            // account.
            const float wrap = size(node.width, node.x, node.right, parent.width, 0);
            if (wrap > 0) label->m_wrap = ToInt(wrap);
            return {static_cast<float>(label->Width()), static_cast<float>(label->Height()), box.pivot};
        }
        auto* sprite = dynamic_cast<Sprite*>(widget);
        // Where the data gives no type, a picture with a border is drawn sliced, which keeps its
        // edges from being stretched.
        if (sprite && !node.hasType && sprite->HasBorder()) sprite->mType = UISpriteBase::Type::Sliced;
        // A picture has its own size; other nodes fill what is left of their parent.
        float width =
            parent.width - (node.x ? node.x->Of(parent.width) : 0) - (node.right ? node.right->Of(parent.width) : 0);
        float height = parent.height - (node.y ? node.y->Of(parent.height) : 0) -
                       (node.bottom ? node.bottom->Of(parent.height) : 0);
        // One missing measure is enough to look at the picture; a given one still wins below.
        // Padding counts as size: 60 pixels with 2 on either side make 64.
        if (sprite && (!node.width || !node.height)) {
            if (const AtlasSprite* picture = sprite->Picture()) {
                width = picture->pixels.width + picture->padding.x + picture->padding.z;
                height = picture->pixels.height + picture->padding.y + picture->padding.w;
            }
        }
        box.width = size(node.width, node.x, node.right, parent.width, width);
        box.height = size(node.height, node.y, node.bottom, parent.height, height);
        if (widget) {
            // Only the widget gets whole numbers. The box keeps its fractions, so children are
            // placed from the exact size.
            widget->m_width = ToInt(std::round(box.width));
            widget->m_height = ToInt(std::round(box.height));
        }
        return box;
    }

    // A grid's object lies at the middle of its first cell.
    static Vector3 GridOffset(const Grid& grid, int column, int row) {
        const auto count = static_cast<int32_t>(grid.Shown().size());
        // Cells in a line, and below it the lines, rounded up: 7 cells with 3 per line make 3
        // along and 3 lines. With perLine at 0 all stand in one line.
        const int32_t along = grid.perLine > 0 ? std::min(count, grid.perLine) : count;
        const int32_t lines = grid.perLine > 0 ? (count + grid.perLine - 1) / grid.perLine : 1;
        const float width = static_cast<float>(grid.fillsColumns ? lines : along) * grid.cellWidth;
        const float height = static_cast<float>(grid.fillsColumns ? along : lines) * grid.cellHeight;
        Vector2 cell{grid.cellWidth, grid.cellHeight};
        if (SceneObject* first = grid.Object().Child(0)) {  // also where that is only a template
            if (const Widget* widget = first->Get<Widget>()) {
                cell = {static_cast<float>(widget->Width()), static_cast<float>(widget->Height())};
            }
        }
        // What a cell has over its content. It is taken off the whole extent, since the space
        // behind the last cell isn't seen.
        const Vector2 gap{grid.cellWidth - cell.x, grid.cellHeight - cell.y};
        // Three cells 100 wide with content 80 wide, centred: 40 - 0.5 * (300 - 20) = -100, so the
        // cells lie at -100, 0 and 100.
        return {cell.x * 0.5f - static_cast<float>(column) * 0.5f * (width - gap.x),
                -cell.y * 0.5f + static_cast<float>(row) * 0.5f * (height - gap.y), 0};
    }

    void MakeChildren(const NodeData& node, SceneObject& object, const Box& box) {
        for (const NodeData& child : node.children) {
            SceneObject* made = SceneObject::Create(child.name, &object);
            made->SetLayer(object.Layer());
            Make(child, *made, box);
        }
    }

    static int32_t DepthAround(const SceneObject& object) {
        const auto* panel = object.GetAbove<DrawPanel>();
        return panel ? panel->Depth() : 0;
    }

    void Defer(const NodeData& node, SceneObject& object, const Box& box) {
        std::vector<Ref<Component>> above = m_above;
        // Ends with m_root, which is still visited itself; the same walk serves Resolve and
        // BindOperation.
        for (const SceneObject* at = &object; at; at = at == m_root ? nullptr : at->Parent()) {
            for (Component* component : at->Components()) above.emplace_back(component);
        }
        // node is a reference into the tree that data holds, so the shared pointer has to be
        // captured with it to keep it alive until the last copy is made.
        object.SetDeferred([data = m_data, &node, box, above, depth = DepthAround(object)](SceneObject& copy) {
            Builder(data, nullptr, above).BuildBelow(node, copy, box, depth);
        });
    }

    void Set(Component& component, const NodeData::Setting& setting) {
        const std::string_view name = setting.field->field->name;
        // Only these fields go through TextOf; elsewhere a number of five digits stays a number.
        const bool isText = name == "m_text" || name == "m_entries" || name == "m_pattern";
        const std::string value = isText ? TextOf(setting.value, setting.spot) : setting.value;
        // The result of read isn't looked at, because SetField has already tried the value from
        // the file on the class's probe.
        setting.field->field->kind->read(setting.field->In(component), value);
    }

    // Numbers from 10000 on are texts of the game's language.
    std::string TextOf(const std::string& text, const Spot& spot) {
        // A value may be a list, and each piece may be an id of its own, as in
        // "10001;Other;10002".
        std::vector<std::string> pieces = Split(Replace(text, "\\n", "\n"), ';');
        const Layout::Texts find = Layout::Data::GetTexts();
        for (std::string& piece : pieces) {
            // The length stands in for the size of the number: "10001" is looked up, while "1234"
            // stays plain text.
            const auto id =
                piece.size() >= 5 && std::isdigit(static_cast<unsigned char>(piece[0])) ? ReadInt(piece) : std::nullopt;
            // Without a source of texts the ids stay in place, and that is no fault.
            if (!id || !find) continue;
            if (const std::string* found = find(*id))
                piece = Replace(*found, "/n", "\n");
            else
                Fault(spot, "no text has the id " + piece);
        }
        return Join(pieces, ";");
    }

    // ---- References and operations

    struct Built {
        SceneObject* object;
        const NodeData* node;
    };

    void BindAll() {
        for (const Built& built : m_built) {
            const auto& components = built.object->Components();
            for (std::size_t i = 0; i < built.node->components.size(); ++i) {
                const auto& data = built.node->components[i];
                for (const auto& setting : data.references) BindPath(*built.object, *components[i], setting);
                for (const ClassInfo::Field* field : data.byName)
                    BindByName(*built.object, *components[i], *field, data);
            }
            for (const auto& wire : built.node->wires) BindOperation(*built.object, wire);
        }
        // Required children matter only where somebody gathers faults, so play saves the search.
        if (!m_faults) return;
        for (const Built& built : m_built) CheckPaths(built);
    }

    bool IsScripted(const SceneObject* object) const {
        return std::any_of(m_built.begin(), m_built.end(),
                           [&](const Built& built) { return built.object == object && built.node->isScripted; });
    }

    // The node itself, or the first below it that the field can take: a part's inner label, say.
    static bool BindNode(void* field, const FieldKind& kind, SceneObject& node) {
        // bind both tests and stores: true means that the field has taken this node, and the
        // search ends.
        if (kind.bind(field, node)) return true;
        for (SceneObject* child : node.Children()) {
            if (BindNode(field, kind, *child)) return true;
        }
        return false;
    }

    // All nodes of that name on the highest level below `from` that has any.
    std::vector<SceneObject*> FindNamed(const SceneObject& from, const std::function<bool(const std::string&)>& matches,
                                        bool staysInScript) const {
        // Goes down level by level. The start itself isn't compared, only what lies below it.
        std::vector<const SceneObject*> level{&from};
        while (!level.empty()) {
            std::vector<SceneObject*> found;
            std::vector<const SceneObject*> next;
            for (const SceneObject* parent : level) {
                // Below another scripted node the names belong to that script's fields. The
                // scripted node itself can still be found, as it is compared on its parent's turn.
                if (staysInScript && parent != &from && IsScripted(parent)) continue;
                for (SceneObject* child : parent->Children()) {
                    if (matches(child->Name())) found.push_back(child);
                    next.push_back(child);
                }
            }
            // Checked after the whole level, so nodes of one name side by side come together and
            // deeper ones stay hidden.
            if (!found.empty()) return found;
            level.swap(next);
        }
        return {};
    }

    // Takes off a member's prefix: m_icon gives icon and mIcon gives Icon, while map stays whole,
    // as no capital follows its m.
    static std::string_view Plain(std::string_view name) {
        if (name.starts_with("m_")) return name.substr(2);
        const bool isMember = name.size() > 1 && name[0] == 'm' && std::isupper(static_cast<unsigned char>(name[1]));
        return isMember ? name.substr(1) : name;
    }
    // Besides the prefix, only the case of the first letter is overlooked: m_closeButton matches
    // CloseButton, but not closebutton.
    static bool SameName(std::string_view field, std::string_view node) {
        if (field == node) return true;
        const std::string_view a = Plain(field), b = Plain(node);
        return !a.empty() && a.size() == b.size() &&
               std::tolower(static_cast<unsigned char>(a[0])) == std::tolower(static_cast<unsigned char>(b[0])) &&
               a.substr(1) == b.substr(1);
    }

    // The digits at the end: Item_12 gives 12, a name without any gives 0, and a name of digits
    // alone is read whole.
    static int32_t NumberOf(std::string_view name) {
        const std::size_t end = name.find_last_not_of("0123456789");
        return ReadInt(name.substr(end == name.npos ? 0 : end + 1)).value_or(0);
    }

    void BindByName(SceneObject& object, Component& component, const ClassInfo::Field& field,
                    const NodeData::ComponentData& data) {
        const std::string_view name = field.field->name;
        const FieldKind& kind = *field.field->kind;
        const auto matches = [&](const std::string& node) {
            if (SameName(name, node)) return true;
            if (!kind.isList) return false;
            // Name_1, Name_2, … and Name1, Name2, …
            const std::size_t end = node.find_last_not_of("0123456789");
            if (end == std::string::npos || end + 1 == node.size()) return false;
            // For Item_3, end is at the underscore, which is cut off too; for Item3 it is at the
            // m, which stays.
            const std::string_view start = std::string_view(node).substr(0, node[end] == '_' ? end : end + 1);
            return SameName(name, start);
        };
        auto found = FindNamed(object, matches, true);
        // Ordered by number, so Item_10 comes after Item_9; equal numbers keep their order in the
        // tree.
        std::stable_sort(found.begin(), found.end(), [](const SceneObject* a, const SceneObject* b) {
            return NumberOf(a->Name()) < NumberOf(b->Name());
        });
        const auto where = [&] { return std::string(data.info->known->name) + "::" + field.field->name; };
        if (found.empty()) return Fault(data.spot, where() + " has no node");
        // The field then stays empty rather than take one of the two by chance.
        if (!kind.isList && found.size() > 1) return Fault(data.spot, where() + " has two nodes of its name");
        for (SceneObject* node : found) {
            if (!BindNode(field.In(component), kind, *node))
                Fault(data.spot, where() + " finds nothing of its kind on " + node->Name());
        }
    }

    // "Name", "a/b", "a/*" for all children, "." for the node itself; several are parted by ";". What isn't below the
    // node is looked for below those above it.
    std::vector<SceneObject*> Resolve(SceneObject& from, std::string_view path) const {
        if (path == ".") return {&from};
        const bool all = path.ends_with("/*");
        if (all) path.remove_suffix(2);
        const std::size_t slash = path.find('/');
        const std::string first(path.substr(0, slash));
        for (SceneObject* at = &from; at; at = at == m_root ? nullptr : at->Parent()) {
            if (at != &from && at->Name() == first && slash == path.npos && !all) return {at};
            for (SceneObject* found : FindNamed(
                     *at, [&](const std::string& name) { return name == first; }, false)) {
                // The rest of the path is followed from this node. If it leads nowhere, the next
                // of the same name is tried, then the search goes on one level higher.
                if (slash != path.npos) found = found->Find(path.substr(slash + 1));
                if (!found) continue;
                return all ? found->Children() : std::vector{found};
            }
        }
        return {};
    }

    void BindPath(SceneObject& object, Component& component, const NodeData::Setting& setting) {
        const FieldKind& kind = *setting.field->field->kind;
        for (const std::string& path : Split(setting.value, ';')) {
            if (path.empty()) continue;
            const auto found = Resolve(object, path);
            if (found.empty())
                Fault(setting.spot, Format("{0}: no node is named {1}", setting.field->field->name, path));
            for (SceneObject* node : found) {
                if (!BindNode(setting.field->In(component), kind, *node)) {
                    Fault(setting.spot,
                          Format("{0} finds nothing of its kind on {1}", setting.field->field->name, path));
                }
            }
        }
    }

    // "Operation" of the nearest script around the node, or "Node.Operation".
    void BindOperation(SceneObject& object, const NodeData::Wire& wire) {
        // The last dot parts the operation from a path, as in "List/Item.Select".
        const std::size_t dot = wire.operation.rfind('.');
        const auto bind = [&](Component* component, std::string_view name) {
            const ScriptOperation* operation = component ? FindOperation(*component, name) : nullptr;
            if (operation) object.Bind(wire.notice, component, operation);
            return operation != nullptr;
        };
        if (dot != std::string::npos) {
            const std::string_view name = std::string_view(wire.operation).substr(dot + 1);
            for (const SceneObject* node : Resolve(object, std::string_view(wire.operation).substr(0, dot))) {
                for (Component* component : node->Components()) {
                    if (bind(component, name)) return;
                }
            }
            return Fault(wire.spot, "nobody offers " + wire.operation);
        }
        for (const SceneObject* at = &object; at; at = at == m_root ? nullptr : at->Parent()) {
            for (Component* component : at->Components()) {
                if (bind(component, wire.operation)) return;
            }
        }
        // In a template the walk above ends at the copy; these are the components that stood
        // around the template when it was put off.
        for (const Ref<Component>& component : m_above) {
            if (bind(component, wire.operation)) return;
        }
        Fault(wire.spot, "no script around it offers " + wire.operation);
    }

    // Children that a class looks up by itself.
    void CheckPaths(const Built& built) {
        for (const auto& component : built.node->components) {
            for (const char* path : RequiredPaths::Of(component.info->known->name)) {
                if (!built.object->Find(path)) {
                    Fault(component.spot, Format("{0} needs a child {1}", component.info->known->name, path));
                }
            }
        }
    }

    std::shared_ptr<const Layout::Data> m_data;
    // May be null; then faults are dropped. A list here also has templates built at once instead
    // of put off.
    std::vector<LayoutFault>* m_faults;
    std::vector<Ref<Component>> m_above;  // a template's surroundings, nearest first
    SceneObject* m_root = nullptr;
    std::vector<Built> m_built;
};
}  // namespace

void BuildLayout(std::shared_ptr<const Layout::Data> data, SceneObject& root, std::vector<LayoutFault>* faults) {
    Builder(std::move(data), faults, {}).BuildRoot(root);
}

namespace {
std::map<std::string_view, std::vector<const char*>>& Paths() {
    // Made on first use and not destroyed, since static RequiredPaths in other files are
    // constructed in no fixed order.
    static auto* paths = new std::map<std::string_view, std::vector<const char*>>;
    return *paths;
}
}  // namespace

RequiredPaths::RequiredPaths(const char* className, std::initializer_list<const char*> paths) {
    // The map's key only refers to className, which therefore has to last as long as the map, as a
    // literal does. A second entry for a class replaces the first.
    Paths()[className] = paths;
}
const std::vector<const char*>& RequiredPaths::Of(std::string_view className) {
    static const std::vector<const char*> none;
    const auto found = Paths().find(className);
    return found == Paths().end() ? none : found->second;
}

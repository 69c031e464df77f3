// Effect files: <Effect> with one element for each kind of particle, named by its shape, whose attributes are the
// fields of ParticleLook, and <Model name="…" at="…" spin="…"/> for a model that comes along.
#include "platform/objects/scene_object.h"
#include "platform/world/model.h"
#include "platform/world/particles.h"
#include "platform/world/xml_reader.h"

namespace {
// Ties an attribute's name to the place of a field in ParticleLook and to the reader for its type,
// so that ReadLook needs no code of its own for each field.
struct LookField {
    const char* name;
    std::size_t offset;
    const FieldKind* kind;
};
// The field's own name becomes the attribute's name, so renaming a field in ParticleLook changes
// what effect files must say. A new field can be read from files once it stands in this list.
#define LOOK_FIELD(C, x) {#x, offsetof(C, x), &FieldKindOf<decltype(C::x)>::kind},
const LookField kFields[] = {EACH(LOOK_FIELD, ParticleLook, at, turn, count, rate, delay, time, loop, life, radius,
                                  fills, ball, height, spread, outward, speed, gravity, drag, orbit, stays, size, grow,
                                  stretch, spin, tumbles, near, flat, arc, width, color, end, light, fade)};
#undef LOOK_FIELD

constexpr std::pair<std::string_view, ParticleShape> kShapes[] = {
    {"Glow", ParticleShape::Glow},     {"Dot", ParticleShape::Dot},   {"Ring", ParticleShape::Ring},
    {"Shard", ParticleShape::Shard},   {"Beam", ParticleShape::Beam}, {"Slash", ParticleShape::Slash},
    {"Streak", ParticleShape::Streak},
};

struct ModelPart {
    std::string name;
    Vector3 at, scale{1, 1, 1};
    float spin = 0;
};

// An effect after parsing, from which Build makes scene objects under a root.
class EffectTemplate : public Template {
public:
    // The first text is the element's name, which also becomes the name of the child object.
    std::vector<std::pair<std::string, std::shared_ptr<ParticleLook>>> looks;
    std::vector<ModelPart> models;
    int32_t layer = 0;

protected:
    void Build(SceneObject& root) const override {
        for (const auto& [name, look] : looks) {
            SceneObject* object = SceneObject::Create(name, &root);
            object->SetLocalPosition(look->at);
            object->SetLocalEuler(look->turn);
            // The system is added asleep so that it has its look before it starts. Objects built
            // from one template are handed the same look, not a copy.
            static_cast<ParticleSystem*>(object->AddAsleep(ComponentMaker::Make<ParticleSystem>()))->SetLook(look);
        }
        for (const ModelPart& part : models) {
            // Models are loaded at building time, not while the effect is parsed. One that can't
            // be had is left out and the rest of the effect still appears.
            const auto model = AssetStore::Get().Load<Template>(part.name);
            SceneObject* object = model ? model->Instantiate(&root) : nullptr;
            if (!object) continue;
            object->SetLocalPosition(part.at);
            object->SetLocalScale(part.scale);
            if (part.spin != 0) object->Add<Spin>()->speed = {0, part.spin, 0};
        }
        // Comes last, when the children exist.
        root.SetLayer(layer, true);
    }
};

std::shared_ptr<ParticleLook> ReadLook(const XmlReader& file, const pugi::xml_node& node, ParticleShape shape) {
    auto look = std::make_shared<ParticleLook>();
    look->shape = shape;
    for (const auto& attribute : node.attributes()) {
        const auto field = std::find_if(std::begin(kFields), std::end(kFields), [&](const LookField& known) {
            return attribute.name() == std::string_view(known.name);
        });
        // Fail must not return here, since the next line would read past the end of the table.
        if (field == std::end(kFields)) file.Fail(node, std::string("no attribute ") + attribute.name());
        // The offset counts bytes from the start of the look, and the kind must match the field's
        // type, as LOOK_FIELD ensures.
        file.Read(node, attribute, *field->kind, reinterpret_cast<std::byte*>(look.get()) + field->offset);
    }
    // A look that gives neither a number nor a rate would show nothing, so it gets one particle.
    if (look->count == 0 && look->rate == 0) look->count = 1;
    if (look->life.y <= 0) file.Fail(node, "life must be above 0");
    return look;
}

std::shared_ptr<Asset> LoadEffect(const std::string&, std::string text) {
    const XmlReader file(text, "Effect");
    auto effect = std::make_shared<EffectTemplate>();
    file.Read(file.Root(), "layer", effect->layer);
    for (const pugi::xml_node& node : file.Root().children()) {
        const std::string_view kind = node.name();
        if (kind == "Model") {
            ModelPart part;
            file.Read(node, "name", part.name);
            file.Read(node, "at", part.at);
            file.Read(node, "scale", part.scale);
            file.Read(node, "spin", part.spin);
            effect->models.push_back(std::move(part));
            continue;
        }
        const auto shape = std::find_if(std::begin(kShapes), std::end(kShapes),
                                        [&](const auto& known) { return known.first == kind; });
        // As in ReadLook, Fail must not return: the next line uses the shape that was found.
        if (shape == std::end(kShapes)) file.Fail(node, "no particles are called " + std::string(kind));
        effect->looks.emplace_back(kind, ReadLook(file, node, shape->second));
    }
    return effect;
}
const AssetKind kEffect(".effect", &LoadEffect);

// Weapons glow once they are strengthened far enough.
const AssetPart kBlade("WQ_*Jian", "weapon_gold", "effect"), kSword("WQ_*Ren", "weapon_gold", "effect"),
    kStaff("WQ_*Zhang", "weapon_ice", "effect"), kFan("WQ_*Shan", "weapon_jade", "effect");
}  // namespace

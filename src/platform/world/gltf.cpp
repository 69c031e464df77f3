/*
 * Turns the bytes of a binary glTF file into meshes, a rig with clips, a camera and surroundings,
 * mirrored in x for the client's axes. GltfFile's constructor walks the first scene from parents
 * to children and gives each node a joint number. Reader fetches the data behind each node, and
 * its accessor readers go through Find, which checks the range before a byte is read. Clips and
 * the skin come after the walk, because they need the finished table from nodes to joints. Faults
 * end the reading with an exception.
 */
#include "platform/world/gltf.h"

#include <tiny_gltf.h>

#include <cstring>

namespace {
// The files are right-handed with x to the left of what looks forward: x is turned round everywhere.
Vector3 Point(const Vector4& p) { return {-p.x, p.y, p.z}; }
// Mirroring x keeps the x part of a turn's axis and flips y and z. A quarter turn about y, (0,
// 0.707, 0, 0.707), becomes (0, -0.707, 0, 0.707).
Quaternion Turn(const Vector4& q) { return {q.x, -q.y, -q.z, q.w}; }

// A value that is absent or no text gives the fallback, but a text of the wrong length, such as
// "#fff", throws.
Color HexColor(const tinygltf::Value& value, const Color& otherwise) {
    if (!value.IsString()) return otherwise;
    const std::string& text = value.Get<std::string>();
    uint32_t number = 0;
    if (text.size() != 7 || std::sscanf(text.c_str(), "#%6x", &number) != 1) {
        throw std::runtime_error("\"" + text + "\" is no colour");
    }
    return Color::Hex(number);
}

// Holds the parsed model for as long as the constructor of GltfFile needs it. Its methods look
// things up by the file's own indices and return finished values that don't point into the model.
class Reader {
public:
    explicit Reader(const std::string& bytes) {
        std::string error, warning;
        tinygltf::TinyGLTF loader;
        if (!loader.LoadBinaryFromMemory(&m, &error, &warning, reinterpret_cast<const unsigned char*>(bytes.data()),
                                         static_cast<unsigned>(bytes.size()))) {
            throw std::runtime_error(error.empty() ? "is no glTF file" : error);
        }
    }

    // One accessor's values, up to four numbers each.
    std::vector<Vector4> Values(int index, bool areWhole = false) const {
        // Parts beyond the fourth are not read, and parts that the accessor lacks keep the
        // defaults of Vector4. An invalid stride comes back as -1 and fails the check below. With
        // areWhole, floats are refused, because the values serve as indices.
        const tinygltf::Accessor& accessor = At(m.accessors, index);
        const int parts = std::min(tinygltf::GetNumComponentsInType(static_cast<uint32_t>(accessor.type)), 4);
        const int size = tinygltf::GetComponentSizeInBytes(static_cast<uint32_t>(accessor.componentType));
        const int stride = accessor.ByteStride(At(m.bufferViews, accessor.bufferView));
        if (parts < 1 || size < 1 || stride < parts * size ||
            (areWhole && accessor.componentType == TINYGLTF_COMPONENT_TYPE_FLOAT)) {
            throw std::runtime_error("accessor " + std::to_string(index) + " holds other values than it should");
        }
        // Must come before the vector is made: Find refuses a count that the data can't hold, so a
        // broken file can't ask for a huge amount of memory.
        const unsigned char* at = Find(index, static_cast<std::size_t>(parts * size), static_cast<std::size_t>(stride));
        std::vector<Vector4> values(accessor.count);
        for (Vector4& value : values) {
            float* out = &value.x;
            for (int i = 0; i < parts; ++i) out[i] = Number(at + i * size, accessor.componentType, accessor.normalized);
            at += stride;
        }
        return values;
    }

    // The bytes are copied straight into Matrix4, which must therefore stay sixteen packed floats
    // in glTF's order, column after column.
    std::vector<Matrix4> Matrices(int index) const {
        const tinygltf::Accessor& accessor = At(m.accessors, index);
        if (accessor.type != TINYGLTF_TYPE_MAT4 || accessor.componentType != TINYGLTF_COMPONENT_TYPE_FLOAT) {
            throw std::runtime_error("accessor " + std::to_string(index) + " holds no matrices");
        }
        const unsigned char* at = Find(index, sizeof(Matrix4), sizeof(Matrix4));
        std::vector<Matrix4> matrices(accessor.count);
        std::memcpy(matrices.data(), at, accessor.count * sizeof(Matrix4));
        // The first loop flips the first column, the second the first row. m[0] is flipped twice
        // and keeps its sign, while m[12], the shift along x, is flipped once.
        for (Matrix4& matrix : matrices) {  // turned round on both sides
            for (int i = 0; i < 4; ++i) matrix.m[i] = -matrix.m[i];
            for (int i = 0; i < 4; ++i) matrix.m[i * 4] = -matrix.m[i * 4];
        }
        return matrices;
    }

    // Joins the primitives of a node's mesh into one Mesh with a part for each. Vertices without a
    // skin are moved to the node's place here, while skinned ones stay as they are, since their
    // joints will place them.
    std::shared_ptr<Mesh> ReadMesh(const tinygltf::Node& node, const Matrix4& place) const {
        auto mesh = std::make_shared<Mesh>();
        const bool isSkinned = node.skin >= 0;
        const bool isSky = node.name.starts_with("sky");
        for (const tinygltf::Primitive& primitive : At(m.meshes, node.mesh).primitives) {
            ReadPrimitive(primitive, *mesh, isSky);
        }
        for (MeshVertex& vertex : mesh->vertices) {
            if (!isSkinned) {
                vertex.position = place.Point(vertex.position);
                vertex.normal = place.Direction(vertex.normal).Normalized();
            }
            mesh->bounds.Add(vertex.position);
        }
        if (isSkinned) {
            const tinygltf::Skin& skin = At(m.skins, node.skin);
            // A file may leave these matrices out; each joint then gets a default one, so the
            // sizes still agree.
            mesh->inverseBind = skin.inverseBindMatrices >= 0 ? Matrices(skin.inverseBindMatrices)
                                                              : std::vector<Matrix4>(skin.joints.size());
            // A vertex keeps its joint in one byte and 255 means none, so 255 joints, numbered 0
            // to 254, are the most a skin can have.
            if (mesh->inverseBind.size() != skin.joints.size() || skin.joints.size() > 255) {
                throw std::runtime_error("the skin's joints and matrices differ");
            }
            for (const MeshVertex& vertex : mesh->vertices) {
                if (vertex.joint >= skin.joints.size()) throw std::runtime_error("a vertex hangs on no joint");
            }
            // Poses carry vertices out of the box they fill at rest, so the box is widened by 0.4
            // of its longest side. With a longest side of 2 that is 0.8 to each side and upwards,
            // but just 0.2 downwards.
            const float more = std::max({mesh->bounds.Size().x, mesh->bounds.Size().y, mesh->bounds.Size().z}) * 0.4f;
            mesh->bounds.min -= {more, more * 0.25f, more};
            mesh->bounds.max += {more, more, more};
        }
        return mesh;
    }

    // Keys of one clip, with the lists of times that tracks share.
    Clip ReadClip(const tinygltf::Animation& animation, const std::vector<int32_t>& joints) const {
        // Whether a clip loops is decided by its exact name alone; a clip of another name plays
        // once.
        static constexpr std::string_view kLooping[] = {"idle", "move", "fightidle", "show", "mood", "wakuang"};
        Clip clip;
        clip.name = animation.name;
        clip.loops = std::find(std::begin(kLooping), std::end(kLooping), clip.name) != std::end(kLooping);
        // From a sampler's input accessor to its place in clip.times. Channels with the same input
        // share one list, which is read and checked once.
        std::map<int, uint32_t> lists;
        for (const tinygltf::AnimationChannel& channel : animation.channels) {
            const int32_t joint = channel.target_node < 0 ? -1 : At(joints, channel.target_node);
            const tinygltf::AnimationSampler& sampler = At(animation.samplers, channel.sampler);
            // Left out are channels without a node, those whose node the scene walk never reached,
            // and morph weights.
            if (joint < 0 || channel.target_path == "weights") continue;
            const auto [list, isNew] = lists.emplace(sampler.input, static_cast<uint32_t>(clip.times.size()));
            if (isNew) {
                std::vector<float>& times = clip.times.emplace_back();
                for (const Vector4& value : Values(sampler.input)) times.push_back(value.x);
                // With less_equal, equal neighbours count as out of order too: 0, 0.2, 0.2 throws.
                // Times that strictly rise leave no span of zero length between two keys.
                if (times.empty() || !std::is_sorted(times.begin(), times.end(), std::less_equal<>())) {
                    throw std::runtime_error("the times of clip " + clip.name + " are out of order");
                }
                clip.length = std::max(clip.length, times.back());
            }
            ClipTrack track{joint, ClipTrack::What::Position, list->second, Values(sampler.output)};
            // This also refuses cubic splines, which store three values for each time.
            if (track.keys.size() != clip.times[track.times].size()) {
                throw std::runtime_error("clip " + clip.name + " has not one key for each time");
            }
            if (channel.target_path == "translation") {
                // Keys must be mirrored just as ReadNode does with the node's own place, or the
                // joint would jump when a clip starts.
                for (Vector4& key : track.keys) key.x = -key.x;
            } else if (channel.target_path == "rotation") {
                track.what = ClipTrack::What::Rotation;
                const Vector4* last = nullptr;
                for (Vector4& key : track.keys) {
                    key = {key.x, -key.y, -key.z, key.w};
                    // Two quaternions stand for each turn: take the one near the last key's.
                    if (last && key.x * last->x + key.y * last->y + key.z * last->z + key.w * last->w < 0) {
                        key = {-key.x, -key.y, -key.z, -key.w};
                    }
                    last = &key;
                }
            } else {
                // Sizes along the axes don't change under mirroring, so these keys stay as read.
                track.what = ClipTrack::What::Scale;
            }
            clip.tracks.push_back(std::move(track));
        }
        // Events are an addition in the animation's extras, a list of objects with "time" in
        // seconds and "text". They are sorted by time, and those of the same time keep the file's
        // order.
        if (animation.extras.Has("events")) {
            const tinygltf::Value& events = animation.extras.Get("events");
            for (std::size_t i = 0; i < events.ArrayLen(); ++i) {
                const tinygltf::Value& event = events.Get(static_cast<int>(i));
                clip.events.push_back(
                    {static_cast<float>(event.Get("time").GetNumberAsDouble()), event.Get("text").Get<std::string>()});
            }
            std::stable_sort(clip.events.begin(), clip.events.end(),
                             [](const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; });
        }
        return clip;
    }

    // The loader leaves these lists empty when the file doesn't give them. The fallbacks then mean
    // no shift, no turn and a scale of 1. The parent stays -1 until the caller sets it.
    static Joint ReadNode(const tinygltf::Node& node) {
        const auto part = [](const std::vector<double>& values, std::size_t i, float otherwise) {
            return i < values.size() ? static_cast<float>(values[i]) : otherwise;
        };
        const auto& t = node.translation;
        const auto& r = node.rotation;
        const auto& s = node.scale;
        return {node.name,
                -1,
                Point({part(t, 0, 0), part(t, 1, 0), part(t, 2, 0)}),
                Turn({part(r, 0, 0), part(r, 1, 0), part(r, 2, 0), part(r, 3, 1)}),
                {part(s, 0, 1), part(s, 1, 1), part(s, 2, 1)}};
    }

    // The settings come from the first scene's extras, and "fog" decides whether there are any.
    // Colours and distances that are not given keep the defaults of Surroundings.
    std::optional<Surroundings> ReadSurroundings() const {
        if (m.scenes.empty() || !m.scenes[0].extras.Has("fog")) return {};
        const tinygltf::Value& extras = m.scenes[0].extras;
        const tinygltf::Value &fog = extras.Get("fog"), &sun = extras.Get("sun");
        Surroundings s;
        s.fog = HexColor(fog.Get("color"), s.fog);
        if (fog.Has("near")) s.fogFrom = static_cast<float>(fog.Get("near").GetNumberAsDouble());
        if (fog.Has("far")) s.fogTo = static_cast<float>(fog.Get("far").GetNumberAsDouble());
        s.sun = HexColor(sun.Get("color"), s.sun);
        if (const tinygltf::Value& from = sun.Get("from"); from.ArrayLen() == 3) {
            const auto part = [&](int i) { return static_cast<float>(from.Get(i).GetNumberAsDouble()); };
            s.sunFrom = Point({part(0), part(1), part(2)});
        }
        s.skyLight = HexColor(extras.Get("skyLight"), s.skyLight);
        s.groundLight = HexColor(extras.Get("groundLight"), s.groundLight);
        // The sky runs from the fog's colour at 0 to its own at 0.35, so that the far ground fades
        // into it. Without "sky" both ends have the fog's colour.
        s.sky = {{0.0f, s.fog}, {0.35f, HexColor(extras.Get("sky"), s.fog)}};
        return s;
    }

    tinygltf::Model m;

private:
    // Where an accessor's values begin. Broken files must not read beyond their data, nor may sums of their numbers
    // wrap.
    const unsigned char* Find(int index, std::size_t size, std::size_t stride) const {
        const tinygltf::Accessor& accessor = At(m.accessors, index);
        const tinygltf::BufferView& view = At(m.bufferViews, accessor.bufferView);
        const std::vector<unsigned char>& data = At(m.buffers, view.buffer).data;
        // Both numbers may wrap here. That does no harm, because the check below tests the two
        // offsets first and looks at rest only when they fit.
        const std::size_t start = view.byteOffset + accessor.byteOffset, rest = data.size() - start;
        // Dividing avoids a product that could wrap. With 36 bytes left and size and stride 12,
        // (36 - 12) / 12 is 2, so a count of up to 3 passes. The last value needs its size, not a
        // full stride. A count of 0 passes if the offsets fit.
        if (view.byteOffset > data.size() || accessor.byteOffset > data.size() - view.byteOffset ||
            (accessor.count > 0 && (size > rest || accessor.count - 1 > (rest - size) / stride))) {
            throw std::runtime_error("accessor " + std::to_string(index) + " lies outside the file's data");
        }
        return data.data() + start;
    }

    // Reads one number by memcpy, since its address may not be aligned for its type. With isShare
    // a whole number becomes a share of its type's largest value: a byte of 255 gives 1. Signed
    // kinds are refused.
    static float Number(const unsigned char* at, int type, bool isShare) {
        const auto read = [&]<class T>(T value) {
            std::memcpy(&value, at, sizeof(value));
            return isShare ? static_cast<float>(value) / static_cast<float>(std::numeric_limits<T>::max())
                           : static_cast<float>(value);
        };
        switch (type) {
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return read(uint8_t());
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return read(uint16_t());
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return read(uint32_t());
            case TINYGLTF_COMPONENT_TYPE_FLOAT: {
                float value;
                std::memcpy(&value, at, sizeof(value));
                if (!std::isfinite(value)) throw std::runtime_error("holds a number that is none");
                return value;
            }
            default: throw std::runtime_error("a kind of number is unknown");
        }
    }

    // Appends one primitive to the mesh and records its range of indices as a part. Attributes
    // that the file lacks leave the defaults of MeshVertex.
    void ReadPrimitive(const tinygltf::Primitive& primitive, Mesh& mesh, bool isSky) const {
        const auto values = [&](const char* name, bool areWhole = false) {
            const auto found = primitive.attributes.find(name);
            return found == primitive.attributes.end() ? std::vector<Vector4>{} : Values(found->second, areWhole);
        };
        const auto positions = values("POSITION"), normals = values("NORMAL"), colors = values("COLOR_0"),
                   joints = values("JOINTS_0", true), uvs = values("TEXCOORD_0");
        const std::size_t first = mesh.vertices.size(), count = positions.size();
        // The loop below reads these lists by the index of the position, so each must be empty or
        // just as long.
        for (const auto* list : {&normals, &colors, &joints, &uvs}) {
            if (!list->empty() && list->size() != count) throw std::runtime_error("vertices are incomplete");
        }
        mesh.vertices.resize(first + count);
        for (std::size_t i = 0; i < count; ++i) {
            MeshVertex& vertex = mesh.vertices[first + i];
            vertex.position = Point(positions[i]);
            if (!normals.empty()) vertex.normal = Point(normals[i]);
            if (!colors.empty()) vertex.color = colors[i];
            // Only the first joint of a vertex counts. The cap comes before the cast because a
            // larger number doesn't fit into a byte.
            if (!joints.empty()) vertex.joint = static_cast<uint8_t>(std::min(joints[i].x, 255.0f));  // 255 is none
            if (!uvs.empty()) vertex.uv = {uvs[i].x, uvs[i].y};
        }

        const std::size_t start = mesh.indices.size();
        if (primitive.indices >= 0) {
            // The file counts corners from 0 in each primitive, the mesh through all of them: with
            // 10 vertices there before, corner 2 becomes 12.
            for (const Vector4& value : Values(primitive.indices, true)) {
                if (value.x >= static_cast<float>(count)) throw std::runtime_error("a triangle has no such corner");
                mesh.indices.push_back(static_cast<uint32_t>(first) + static_cast<uint32_t>(value.x));
            }
        } else {
            for (std::size_t i = 0; i < count; ++i) mesh.indices.push_back(static_cast<uint32_t>(first + i));
        }
        // Cuts off an unfinished triangle, 8 indices become 6, so the loop below can take three at
        // a time.
        mesh.indices.resize(start + (mesh.indices.size() - start) / 3 * 3);
        // Mirroring x reverses the order of corners seen from outside. Swapping two of them, 0, 1,
        // 2 to 0, 2, 1, keeps the front sides in front.
        for (std::size_t i = start; i < mesh.indices.size(); i += 3)
            std::swap(mesh.indices[i + 1], mesh.indices[i + 2]);

        // A sky node's parts are sky even when their material is blended.
        const bool isBlended = primitive.material >= 0 && At(m.materials, primitive.material).alphaMode == "BLEND";
        mesh.parts.push_back({isSky       ? Surface::Sky
                              : isBlended ? Surface::Blend
                                          : Surface::Solid,
                              static_cast<uint32_t>(start), static_cast<uint32_t>(mesh.indices.size() - start)});
    }
};
}  // namespace

// Builds everything in one go. A joint's number is its place in rig->joints, and places runs in
// step with that list.
GltfFile::GltfFile(const std::string& bytes) : rig(std::make_shared<Rig>()) {
    const Reader reader(bytes);
    const tinygltf::Model& m = reader.m;
    std::vector<int32_t> joints(m.nodes.size(), -1);  // of each node
    std::vector<Matrix4> places;                      // of each joint
    int skin = -1;

    struct Open {
        int node;
        int32_t parent;
    };
    std::vector<Open> open;
    // Nodes are put on the stack from last to first, so they come off in the file's order, each
    // with its children before its next sibling.
    const auto add = [&](const std::vector<int>& nodes, int32_t parent) {
        for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) open.push_back({*node, parent});
    };
    if (!m.scenes.empty()) add(m.scenes[0].nodes, -1);
    while (!open.empty()) {
        const auto [index, parent] = open.back();
        open.pop_back();
        const tinygltf::Node& node = At(m.nodes, index);
        // This also ends a walk through nodes that form a circle, which would otherwise go on for
        // ever.
        if (joints[static_cast<std::size_t>(index)] >= 0) throw std::runtime_error("a node has two parents");
        Joint joint = Reader::ReadNode(node);
        joint.parent = parent;
        const Matrix4 own = Matrix4::Place(joint.position, joint.rotation, joint.scale);
        // A parent is always added before its children go on the stack, so its place is already
        // known.
        places.push_back(parent < 0 ? own : places[static_cast<std::size_t>(parent)] * own);
        const auto added = static_cast<int32_t>(rig->joints.size());
        joints[static_cast<std::size_t>(index)] = added;
        rig->joints.push_back(std::move(joint));
        if (node.mesh >= 0) {
            parts.push_back({added, reader.ReadMesh(node, places.back())});
            if (node.skin >= 0) skin = node.skin;
        }
        if (node.camera >= 0) {
            // Of several cameras the last one reached counts. glTF gives the angle in radians and
            // may leave out the far plane, which then is 1000.
            const tinygltf::PerspectiveCamera& lens = At(m.cameras, node.camera).perspective;
            camera = Lens{added, static_cast<float>(lens.yfov) * kToDegrees, static_cast<float>(lens.znear),
                          lens.zfar > 0 ? static_cast<float>(lens.zfar) : 1000.0f};
        }
        add(node.children, added);
    }
    // Waits for the end of the walk, since a skin may name nodes that come later than its mesh.
    // The order must stay that of the file, because inverseBind follows it too.
    if (skin >= 0) {
        for (const int node : m.skins[static_cast<std::size_t>(skin)].joints) rig->skin.push_back(At(joints, node));
    }
    for (const tinygltf::Animation& animation : m.animations) rig->clips.push_back(reader.ReadClip(animation, joints));
    surroundings = reader.ReadSurroundings();

    if (!camera) return;
    // The files' cameras look backwards, the client's forwards.
    const Quaternion about{0, 1, 0, 0};
    Joint& joint = rig->joints[static_cast<std::size_t>(camera->joint)];
    joint.rotation = joint.rotation * about;
    // Rotation keys replace the joint's own rotation, so they need the same half turn, or the
    // camera would look backwards while a clip plays.
    for (Clip& clip : rig->clips) {
        for (ClipTrack& track : clip.tracks) {
            if (track.joint != camera->joint || track.what != ClipTrack::What::Rotation) continue;
            for (Vector4& key : track.keys) {
                const Quaternion turned = Quaternion{key.x, key.y, key.z, key.w} * about;
                key = {turned.x, turned.y, turned.z, turned.w};
            }
        }
    }
}

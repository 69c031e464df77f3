/*
 * Keeps copies of textures and meshes in graphics memory, found by the address of the original. A
 * weak pointer beside each copy tells whether that original still lives, since its address may be
 * used again. Textures are filled anew when their version differs; a mesh is packed once, when its
 * copy is made. DropUnusedCopies frees what belonged to originals that are gone. The work is done
 * through OpenGL, so its context has to be current.
 */
#include "platform/draw/copies.h"

#include <cstring>

#include "platform/assets/sheet.h"
#include "platform/draw/back_faces.h"

namespace {

struct KeptTexture : TextureCopy {
    std::weak_ptr<Texture> original;
    // The original's version at the last filling; rows is the height of the copy, which for the
    // sheet can be more than is filled.
    uint32_t version = 0;
    int32_t rows = 0;
};
struct KeptMesh : MeshCopy {
    std::weak_ptr<Mesh> original;
    // First the vertices, then the indices.
    GLuint buffers[2] = {};
};
std::unordered_map<const Texture*, KeptTexture> g_textures;
std::unordered_map<const Mesh*, KeptMesh> g_meshes;

// Colours are multiplied by alpha, so that smoothing never mixes in what lies unseen under clear pixels.
void Upload(const Texture& texture, int x, int y, int width, int height) {
    static std::vector<Color32> pixels;
    pixels.resize(static_cast<std::size_t>(width) * height);
    Color32* to = pixels.data();
    for (int row = 0; row < height; ++row) {
        const Color32* from = &texture.pixels[static_cast<std::size_t>(y + row) * texture.Columns() + x];
        for (int column = 0; column < width; ++column, ++from, ++to) {
            const uint32_t alpha = from->a;
            // Adding 127 rounds to the nearest: 200 at an alpha of 128 gives 25727 / 255 = 100.
            const auto part = [&](uint32_t value) { return static_cast<uint8_t>((value * alpha + 127) / 255); };
            *to = alpha == 255 ? *from : Color32{part(from->r), part(from->g), part(from->b), from->a};
        }
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // The buffer is kept from call to call, but one of more than 1,048,576 pixels is given back at
    // once.
    if (pixels.size() > 1 << 20) std::vector<Color32>().swap(pixels);
}

GLuint NewTexture(int levels, int32_t columns, int32_t rows) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    // Storage made this way has a fixed size, so a texture that grows needs a new name. The new
    // one stays bound for the caller to fill.
    glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, columns, rows);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return name;
}

// The bound texture takes over what another one held.
void TakeOver(GLuint from, int32_t columns, int32_t rows) {
    GLuint frame = 0;
    GLint before = 0;
    // The binding for reading is remembered and put back, so that the caller's frame buffer is
    // still in place afterwards.
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, from, 0);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, columns, rows);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<GLuint>(before));
    glDeleteFramebuffers(1, &frame);
}

void Fill(KeptTexture& copy, Texture& texture) {
    constexpr int32_t kStep = 256;  // rows that the sheet's copy grows by
    const int32_t columns = texture.Columns(), filled = texture.Rows();
    // Nothing to copy yet. The version stays as it was, so a later call can try again.
    if (columns <= 0 || filled <= 0) return;
    const bool isSheet = &texture == Sheet::Current().get();
    // Rounded up to whole steps: 300 filled rows get 512, so that the sheet does not need a new
    // texture for each bit it grows.
    const int32_t rows = isSheet ? (filled + kStep - 1) / kStep * kStep : filled;
    if (copy.rows != rows) {
        const GLuint before = copy.name;
        // One level for the sheet, else halving down to a single pixel: a longer side of 256 gives
        // 9 levels.
        int levels = 1;
        while (!isSheet && std::max(columns, rows) >> levels) ++levels;
        copy.name = NewTexture(levels, columns, rows);
        // A sheet that grew gets its old rows within graphics memory, and only the changed area is
        // uploaded below. In other cases the whole texture counts as changed.
        if (before && isSheet && copy.rows < rows)
            TakeOver(before, columns, copy.rows);
        else
            texture.changed = {0, 0, static_cast<float>(columns), static_cast<float>(rows)};
        // Not before this point, as TakeOver reads from it.
        if (before) glDeleteTextures(1, &before);
        copy.rows = rows;
    } else {
        glBindTexture(GL_TEXTURE_2D, copy.name);
    }
    // The changed area is cut to the rows and columns that exist, so that Upload does not read
    // beyond the pixels.
    const auto whole = [](float value, int32_t most) { return std::clamp(static_cast<int32_t>(value), 0, most); };
    const int left = whole(texture.changed.x, columns), top = whole(texture.changed.y, filled);
    const int right = whole(texture.changed.x + texture.changed.width, columns);
    const int bottom = whole(texture.changed.y + texture.changed.height, filled);
    if (right > left && bottom > top) Upload(texture, left, top, right - left, bottom - top);
    // The smaller levels are made from the first one, so they have to follow each upload.
    if (!isSheet) glGenerateMipmap(GL_TEXTURE_2D);
    // The original's own note of changes is cleared, which is why it is passed without const. What
    // changes later is gathered from nothing again.
    texture.changed = {};
    copy.version = texture.version;
    // The share of the copy that the texture takes up. If the height times the density is 300 and
    // the copy has 512 rows, that is about 0.59.
    copy.scale = {static_cast<float>(texture.width) * texture.density / static_cast<float>(columns),
                  static_cast<float>(texture.height) * texture.density / static_cast<float>(rows)};
}

// What the graphics interface gets of a vertex. Colours are square roots, which spend the bits where eyes tell colours
// apart.
struct PackedVertex {
    Vector3 position;
    // With the joint this fills four bytes, and the vertex has 24 without gaps. The attribute
    // pointers set in the mesh's Fill follow this layout.
    int8_t normal[3];
    uint8_t joint;
    uint8_t color[4];
    uint8_t shade[4];  // of the face's colour at this corner; the rest fills up

    bool HasSamePlace(const PackedVertex& other) const {
        // The shade belongs to the place because it counts at all three corners of a triangle.
        // Normal and colour are left out: they are read at the last corner only.
        return position == other.position && joint == other.joint && shade[0] == other.shade[0];
    }
    bool HasSameFace(const PackedVertex& other) const {
        return std::memcmp(normal, other.normal, 3) == 0 && std::memcmp(color, other.color, 4) == 0;
    }
};

uint8_t ToByte(float part) { return static_cast<uint8_t>(std::lround(Clamp01(part) * 255)); }

PackedVertex Pack(const MeshVertex& vertex, const Vector4& color, float shade) {
    const auto signedByte = [](float value) {
        return static_cast<int8_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 127));
    };
    const Vector3& n = vertex.normal;
    // A colour part of 0.25 has the root 0.5 and is stored as 128 instead of 64. Opacity stays as
    // it is. A shade of 0.5 goes through the power 1 / 2.2 and becomes 186.
    return {vertex.position,
            {signedByte(n.x), signedByte(n.y), signedByte(n.z)},
            vertex.joint,
            {ToByte(std::sqrt(color.x)), ToByte(std::sqrt(color.y)), ToByte(std::sqrt(color.z)), ToByte(color.w)},
            {ToByte(std::pow(shade, 1 / 2.2f)), 0, 0, 0}};
}

// Solid faces are flat: normal and colour are read at each triangle's last corner only. So neighbours share their
// corners, and a model needs a third of the vertices.
class FlatPacker {
public:
    explicit FlatPacker(std::vector<PackedVertex>& vertices) : m_vertices(vertices) {}

    // Adds one triangle, looking for vertices to share. It picks which corner comes last, as that
    // one carries the face, and then finds or makes the other two.
    void Add(const Mesh& mesh, const uint32_t* corners, bool withBack, std::vector<uint32_t>& indices) {
        const auto light = [](const Vector4& c) { return c.x * 0.3f + c.y * 0.6f + c.z * 0.1f; };
        const MeshVertex* from[3];
        for (int i = 0; i < 3; ++i) from[i] = &mesh.vertices[corners[i]];
        // The face takes the colour of its brightest corner, so that the others can be told as
        // shades of at most 1: light of 0.4 beside 0.8 is a shade of 0.5. The lower limit on the
        // divisor is for black faces.
        const MeshVertex* brightest = *std::max_element(
            from, from + 3, [&](const auto* a, const auto* b) { return light(a->color) < light(b->color); });
        const float most = std::max(light(brightest->color), 1e-6f);
        PackedVertex packed[3];
        for (int i = 0; i < 3; ++i) packed[i] = Pack(*from[i], brightest->color, light(from[i]->color) / most);

        // The last corner must carry this face: one that does already, else one that carries none yet, else a new one.
        uint32_t last = kNone;
        int turned = 0;
        // The first round looks for a vertex with this very face, the second for one without a
        // face. A free vertex is thus not used up while a fitting one exists at another corner.
        for (const bool takesFree : {false, true}) {
            for (int i = 0; i < 3 && last == kNone; ++i) {
                for (uint32_t at = First(packed[i]); at != kNone && last == kNone; at = m_next[at]) {
                    // Different places may have the same key, so the place itself is compared too.
                    if (!m_vertices[at].HasSamePlace(packed[i])) continue;
                    if (takesFree ? !m_hasFace[at] : m_hasFace[at] && m_vertices[at].HasSameFace(packed[i]))
                        last = at, turned = i;
                }
            }
        }
        if (last == kNone) last = Put(packed[turned = 2]);
        // Writing over a free vertex does no harm to triangles that have it as another corner:
        // place, joint and shade are equal, and they don't read the rest from it.
        m_vertices[last] = packed[turned];
        m_hasFace[last] = true;
        uint32_t others[2];
        for (int i = 0; i < 2; ++i) {
            // Goes on round the triangle from the last corner: with 0 last the others are 1 and 2,
            // with 2 last they are 0 and 1. So the turning is kept.
            const PackedVertex& corner = packed[(turned + 1 + i) % 3];
            uint32_t at = First(corner);
            while (at != kNone && !m_vertices[at].HasSamePlace(corner)) at = m_next[at];
            // Whatever face a vertex carries, it will do here if the place fits.
            others[i] = at == kNone ? Put(corner) : at;
        }
        // Counterclockwise where the normal points at the viewer.
        const Vector3 across = Cross(from[1]->position - from[0]->position, from[2]->position - from[0]->position);
        // Swapping these two reverses the turning and leaves the last corner last. The back below
        // is made the same way and so shares the front's normal and colour.
        if (Dot(across, from[0]->normal) > 0) std::swap(others[0], others[1]);
        indices.insert(indices.end(), {others[0], others[1], last});
        if (withBack) indices.insert(indices.end(), {others[1], others[0], last});
    }

private:
    static constexpr uint32_t kNone = ~0u;
    static uint64_t KeyOf(const PackedVertex& vertex) {
        uint32_t parts[3];
        // Hashes the bits of the three coordinates. Places that compare equal but differ in bits,
        // such as 0 and -0, aren't found together; that costs a vertex, not a wrong picture.
        std::memcpy(parts, &vertex.position, sizeof parts);
        return (parts[0] * 0x9E3779B97F4A7C15u) ^ (parts[1] * 0xC2B2AE3D27D4EB4Fu) ^ (parts[2] * 0x165667B19E3779F9u) ^
               vertex.joint;
    }
    uint32_t First(const PackedVertex& vertex) const {
        const auto found = m_first.find(KeyOf(vertex));
        return found == m_first.end() ? kNone : found->second;
    }
    uint32_t Put(const PackedVertex& vertex) {
        const auto at = static_cast<uint32_t>(m_vertices.size());
        m_vertices.push_back(vertex);
        // Both lists grow with m_vertices, so that one index serves all three. A new vertex
        // carries no face until Add marks it.
        m_hasFace.resize(at + 1);
        m_next.resize(at + 1, kNone);
        const auto [entry, isNew] = m_first.try_emplace(KeyOf(vertex), at);
        // The newest vertex goes to the front of its chain: after 4 and then 9 with one key,
        // m_first gives 9, m_next[9] is 4 and m_next[4] ends it.
        if (!isNew) m_next[at] = std::exchange(entry->second, at);
        return at;
    }

    std::vector<PackedVertex>& m_vertices;
    std::unordered_map<uint64_t, uint32_t> m_first;  // by place; then along m_next
    std::vector<uint32_t> m_next;
    std::vector<bool> m_hasFace;
};

void Fill(KeptMesh& copy, const Mesh& mesh) {
    std::vector<PackedVertex> vertices;
    std::vector<uint32_t> indices;
    vertices.reserve(mesh.vertices.size());
    indices.reserve(mesh.indices.size());
    // Of figures, of which there are many, only those backs are drawn that can be seen.
    copy.isSkinned = !mesh.inverseBind.empty();
    copy.hidesBacks = copy.isSkinned;
    const std::vector<bool> backs = copy.hidesBacks ? FindSeenBacks(mesh) : std::vector<bool>();
    FlatPacker packer(vertices);
    bool hasSmooth = false;
    copy.parts.clear();
    for (const MeshPart& part : mesh.parts) {
        const auto first = static_cast<uint32_t>(indices.size());
        // FindSeenBacks numbers the triangles through the whole mesh, hence i / 3, which needs
        // parts to begin at a multiple of three. Indices left over at the end, fewer than three,
        // are dropped.
        for (uint32_t i = part.firstIndex; part.surface == Surface::Solid && i + 3 <= part.firstIndex + part.indexCount;
             i += 3) {
            packer.Add(mesh, &mesh.indices[i], copy.hidesBacks && backs[i / 3], indices);
        }
        hasSmooth = hasSmooth || part.surface != Surface::Solid;
        // A part that isn't solid gets an empty entry for now, so that copy.parts keeps the
        // numbering of mesh.parts.
        copy.parts.push_back({first, static_cast<uint32_t>(indices.size()) - first});
    }
    // The others are smooth, their opacity too: every vertex as it is, behind the shared ones.
    const auto smooth = static_cast<uint32_t>(vertices.size());
    // A second round, because the smooth vertices begin where the shared ones end, and that is
    // known only after the last solid part.
    for (std::size_t i = 0; i < mesh.parts.size(); ++i) {
        const MeshPart& part = mesh.parts[i];
        if (part.surface == Surface::Solid) continue;
        copy.parts[i] = {static_cast<uint32_t>(indices.size()), part.indexCount};
        for (uint32_t at = 0; at < part.indexCount; ++at)
            indices.push_back(smooth + mesh.indices[part.firstIndex + at]);
    }
    double spread = 0;
    for (const MeshVertex& vertex : mesh.vertices) {
        // The vertices of the whole mesh are added in their order, solid ones too, so that an old
        // index plus smooth finds its vertex. The shade is 1, as each has its own colour.
        if (hasSmooth) vertices.push_back(Pack(vertex, vertex.color, 1));
        spread += vertex.position.x * vertex.position.x + vertex.position.z * vertex.position.z;
    }
    // 2.4 times the root of the mean squared distance from the upright axis: vertices that all lie
    // 0.5 away from it give 1.2.
    copy.width = mesh.vertices.empty()
                     ? 0
                     : static_cast<float>(std::sqrt(spread / static_cast<double>(mesh.vertices.size()))) * 2.4f;
    glGenVertexArrays(1, &copy.vertexArray);
    // The vertex array records the index buffer and the attributes set from here on, so it has to
    // be bound before them.
    glBindVertexArray(copy.vertexArray);
    glGenBuffers(2, copy.buffers);
    glBindBuffer(GL_ARRAY_BUFFER, copy.buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(PackedVertex)), vertices.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STATIC_DRAW);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    constexpr GLsizei kStride = sizeof(PackedVertex);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, kStride, at(offsetof(PackedVertex, position)));
    glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, kStride, at(offsetof(PackedVertex, normal)));
    glVertexAttribIPointer(2, 1, GL_UNSIGNED_BYTE, kStride, at(offsetof(PackedVertex, joint)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(PackedVertex, color)));
    glVertexAttribPointer(4, 1, GL_UNSIGNED_BYTE, GL_TRUE, kStride, at(offsetof(PackedVertex, shade)));
    for (GLuint i = 0; i < 5; ++i) glEnableVertexAttribArray(i);
    // Unbound, so that an index buffer bound later for something else does not end up in this
    // array.
    glBindVertexArray(0);
}

}  // namespace

const TextureCopy& CopyOf(const std::shared_ptr<Texture>& texture) {
    // Used wherever no texture is given. Being static it stays alive, and so does its entry.
    static const auto white = std::make_shared<Texture>(1, 1, std::vector<Color32>(1));
    const std::shared_ptr<Texture>& wanted = texture ? texture : white;
    // Makes an empty entry for an unknown address; its weak pointer counts as expired, so new and
    // outdated entries go the same way.
    KeptTexture& copy = g_textures[wanted.get()];
    if (copy.original.expired()) {  // new, or another texture at the old one's place in memory
        copy.original = wanted;
        copy.version = 0;
        copy.rows = 0;
    }
    if (copy.version != wanted->version) Fill(copy, *wanted);
    return copy;
}

// Gives a texture to be drawn into: room of the original's size, without uploading any pixels. A
// copy that exists already is returned as it is. The texture must not be null.
GLuint DrawnCopyOf(const std::shared_ptr<Texture>& texture) {
    KeptTexture& copy = g_textures[texture.get()];
    if (!copy.original.expired()) return copy.name;
    if (copy.name) glDeleteTextures(1, &copy.name);
    copy = {};
    copy.original = texture;
    // Equal versions keep CopyOf from filling over what was drawn, until the original's version
    // changes.
    copy.version = texture->version;
    copy.name = NewTexture(1, texture->width, texture->height);
    return copy.name;
}

const MeshCopy& CopyOf(const std::shared_ptr<Mesh>& mesh) {
    // There is no version here: changes to a mesh after its first copy are not taken over while it
    // lives. The mesh must not be null.
    KeptMesh& copy = g_meshes[mesh.get()];
    if (copy.original.expired()) {
        if (copy.vertexArray) {
            glDeleteVertexArrays(1, &copy.vertexArray);
            glDeleteBuffers(2, copy.buffers);
        }
        copy.original = mesh;
        Fill(copy, *mesh);
    }
    return copy;
}

// Frees the copies whose originals are gone. References that CopyOf gave out for them end here;
// those to other entries stay valid, as erasing from such a map does not move the rest.
void DropUnusedCopies() {
    std::erase_if(g_textures, [](auto& entry) {
        if (!entry.second.original.expired()) return false;
        glDeleteTextures(1, &entry.second.name);
        return true;
    });
    std::erase_if(g_meshes, [](auto& entry) {
        if (!entry.second.original.expired()) return false;
        glDeleteVertexArrays(1, &entry.second.vertexArray);
        glDeleteBuffers(2, entry.second.buffers);
        return true;
    });
}

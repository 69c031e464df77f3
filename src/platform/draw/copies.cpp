#include "platform/draw/copies.h"

#include "platform/assets/texture.h"

namespace {

struct KeptTexture : TextureCopy {
    std::weak_ptr<Texture> original;
    uint32_t version = 0;
    int32_t rows = 0;
};
struct KeptMesh : MeshCopy {
    std::weak_ptr<Mesh> original;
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
            const auto part = [&](uint32_t value) { return static_cast<uint8_t>((value * alpha + 127) / 255); };
            *to = alpha == 255 ? *from : Color32{part(from->r), part(from->g), part(from->b), from->a};
        }
    }
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    if (pixels.size() > 1 << 20) std::vector<Color32>().swap(pixels);
}

void Fill(KeptTexture& copy, Texture& texture) {
    const int32_t columns = texture.Columns(), rows = texture.Rows();
    if (columns <= 0 || rows <= 0) return;
    const bool isSheet =
        texture.density != 1 || static_cast<int32_t>(texture.pixels.size()) < texture.width * texture.height;
    if (copy.rows != rows) {
        if (copy.name) glDeleteTextures(1, &copy.name);
        glGenTextures(1, &copy.name);
        glBindTexture(GL_TEXTURE_2D, copy.name);
        int levels = 1;
        while (!isSheet && std::max(columns, rows) >> levels) ++levels;
        glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, columns, rows);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        copy.rows = rows;
        texture.changed = {0, 0, static_cast<float>(columns), static_cast<float>(rows)};
    } else {
        glBindTexture(GL_TEXTURE_2D, copy.name);
    }
    const auto whole = [](float value, int32_t most) { return std::clamp(static_cast<int32_t>(value), 0, most); };
    const int left = whole(texture.changed.x, columns), top = whole(texture.changed.y, rows);
    const int right = whole(texture.changed.x + texture.changed.width, columns);
    const int bottom = whole(texture.changed.y + texture.changed.height, rows);
    if (right > left && bottom > top) Upload(texture, left, top, right - left, bottom - top);
    if (!isSheet) glGenerateMipmap(GL_TEXTURE_2D);
    texture.changed = {};
    copy.version = texture.version;
    copy.scale = {static_cast<float>(texture.width) * texture.density / static_cast<float>(columns),
                  static_cast<float>(texture.height) * texture.density / static_cast<float>(rows)};
}

// What the graphics interface gets of a vertex.
struct PackedVertex {
    Vector3 position;
    int8_t normal[3];
    uint8_t joint;
    uint8_t color[4];  // square roots, which spend the bits where eyes tell colours apart
};

void Fill(KeptMesh& copy, const Mesh& mesh) {
    std::vector<PackedVertex> vertices;
    vertices.reserve(mesh.vertices.size());
    double spread = 0;
    for (const MeshVertex& vertex : mesh.vertices) {
        const auto signedByte = [](float value) {
            return static_cast<int8_t>(std::lround(std::clamp(value, -1.0f, 1.0f) * 127));
        };
        const auto root = [](float value) {
            return static_cast<uint8_t>(std::lround(std::sqrt(Clamp01(value)) * 255));
        };
        const Vector3& n = vertex.normal;
        const Vector4& c = vertex.color;
        vertices.push_back({vertex.position,
                            {signedByte(n.x), signedByte(n.y), signedByte(n.z)},
                            vertex.joint,
                            {root(c.x), root(c.y), root(c.z), static_cast<uint8_t>(std::lround(Clamp01(c.w) * 255))}});
        spread += vertex.position.x * vertex.position.x + vertex.position.z * vertex.position.z;
    }
    copy.isSkinned = !mesh.inverseBind.empty();
    copy.width =
        vertices.empty() ? 0 : static_cast<float>(std::sqrt(spread / static_cast<double>(vertices.size()))) * 3.2f;
    glGenVertexArrays(1, &copy.vertexArray);
    glBindVertexArray(copy.vertexArray);
    glGenBuffers(2, copy.buffers);
    glBindBuffer(GL_ARRAY_BUFFER, copy.buffers[0]);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(PackedVertex)), vertices.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(mesh.indices.size() * sizeof(uint32_t)),
                 mesh.indices.data(), GL_STATIC_DRAW);
    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(PackedVertex), at(offsetof(PackedVertex, position)));
    glVertexAttribPointer(1, 3, GL_BYTE, GL_TRUE, sizeof(PackedVertex), at(offsetof(PackedVertex, normal)));
    glVertexAttribIPointer(2, 1, GL_UNSIGNED_BYTE, sizeof(PackedVertex), at(offsetof(PackedVertex, joint)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(PackedVertex), at(offsetof(PackedVertex, color)));
    for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    glBindVertexArray(0);
}

}  // namespace

const TextureCopy& CopyOf(const std::shared_ptr<Texture>& texture) {
    static const auto white = std::make_shared<Texture>(1, 1, std::vector<Color32>(1));
    const std::shared_ptr<Texture>& wanted = texture ? texture : white;
    KeptTexture& copy = g_textures[wanted.get()];
    if (copy.original.expired()) {  // new, or another texture at the old one's place in memory
        copy.original = wanted;
        copy.version = 0;
        copy.rows = 0;
    }
    if (copy.version != wanted->version) Fill(copy, *wanted);
    return copy;
}

const MeshCopy& CopyOf(const std::shared_ptr<Mesh>& mesh) {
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

/*
 * Finds the triangles of a mesh that show their backs to someone outside. The mesh is drawn into a
 * small depth picture from 26 directions, and each pixel counts for the front or the back of the
 * triangle that is nearest there. The sums over all the views decide.
 */
#include "platform/draw/back_faces.h"

#include "platform/world/mesh.h"

namespace {

constexpr int kSide = 96;  // pixels of the small pictures that it looks at

// A pixel starts out farther away than anything drawn, with -1 for no triangle.
struct Pixel {
    float depth = 1e30f;
    int32_t triangle = -1;
};

struct Corner {
    float x, y, depth;
};

void Draw(const Corner& a, const Corner& b, const Corner& c, int32_t triangle, float push,
          std::vector<Pixel>& picture) {
    const auto area = [](const Corner& p, const Corner& q, float x, float y) {
        return (q.x - p.x) * (y - p.y) - (q.y - p.y) * (x - p.x);
    };
    // Twice the area, with a sign for the way the corners turn. Dividing by it makes the shares of
    // an inner point positive either way round, so backs are drawn as well as fronts. Triangles
    // seen edge-on have nearly none and are left out.
    const float whole = area(a, b, c.x, c.y);
    if (std::fabs(whole) < 1e-6f) return;
    const auto from = [](float p, float q, float r) { return std::max(static_cast<int>(std::min({p, q, r})), 0); };
    const auto to = [](float p, float q, float r) {
        return std::min(static_cast<int>(std::max({p, q, r})), kSide - 1);
    };
    for (int y = from(a.y, b.y, c.y); y <= to(a.y, b.y, c.y); ++y) {
        for (int x = from(a.x, b.x, c.x); x <= to(a.x, b.x, c.x); ++x) {
            // Tested at the pixel's centre. The shares u, v and w add up to 1 and also weigh the
            // depths of the corners.
            const float atX = static_cast<float>(x) + 0.5f, atY = static_cast<float>(y) + 0.5f;
            const float u = area(b, c, atX, atY) / whole, v = area(c, a, atX, atY) / whole, w = 1 - u - v;
            if (u < 0 || v < 0 || w < 0) continue;
            const float depth = a.depth * u + b.depth * v + c.depth * w + push;
            Pixel& pixel = picture[static_cast<std::size_t>(y) * kSide + x];
            if (depth < pixel.depth) pixel = {depth, triangle};
        }
    }
}

}  // namespace

std::vector<bool> FindSeenBacks(const Mesh& mesh) {
    const std::size_t count = mesh.indices.size() / 3;
    Bounds bounds;
    for (const MeshVertex& vertex : mesh.vertices) bounds.Add(vertex.position);
    // The diagonal of the box, so that no corner is more than 0.5 from the centre in any view and
    // the mesh fits the picture. The lower limit keeps a mesh without extent from dividing by
    // zero.
    const float size = std::max(bounds.Size().Length(), 1e-3f);
    std::vector<int32_t> backs(count), fronts(count);
    std::vector<Corner> corners(mesh.vertices.size());
    std::vector<Pixel> picture;
    for (int side = 0; side < 27; ++side) {
        // Numbers 0 to 26 stand for the cells of a cube three wide: 0 is (-1, -1, -1). Number 13
        // would be (0, 0, 0), which is no direction.
        if (side == 13) continue;  // the middle of the cube
        const Vector3 along = Vector3{static_cast<float>(side % 3 - 1), static_cast<float>(side / 3 % 3 - 1),
                                      static_cast<float>(side / 9 - 1)}
                                  .Normalized();
        // Looking straight up or down, the y axis would be parallel to the view and the product
        // zero, so x takes its place.
        const Vector3 right =
            Cross(along, std::fabs(along.y) > 0.9f ? Vector3{1, 0, 0} : Vector3{0, 1, 0}).Normalized();
        const Vector3 up = Cross(right, along);
        for (std::size_t i = 0; i < corners.size(); ++i) {
            const Vector3 point = (mesh.vertices[i].position - bounds.Center()) / size;
            corners[i] = {(Dot(point, right) + 0.5f) * kSide, (Dot(point, up) + 0.5f) * kSide, Dot(point, along)};
        }
        picture.assign(kSide * kSide, {});
        const auto isBack = [&](std::size_t triangle) {
            // Depth grows along the view, so a normal pointing the same way faces away from the
            // viewer. The first corner's normal speaks for the triangle.
            return Dot(mesh.vertices[mesh.indices[triangle * 3]].normal, along) > 0;
        };
        for (std::size_t i = 0; i < count; ++i) {
            const uint32_t* index = &mesh.indices[i * 3];
            // Where a front and a back meet at an edge, the front is what one sees.
            Draw(corners[index[0]], corners[index[1]], corners[index[2]], static_cast<int32_t>(i),
                 isBack(i) ? 2e-3f : 0, picture);
        }
        for (const Pixel& pixel : picture) {
            if (pixel.triangle < 0) continue;
            const auto triangle = static_cast<std::size_t>(pixel.triangle);
            ++(isBack(triangle) ? backs : fronts)[triangle];
        }
    }
    // A sliver at an edge is not worth it.
    std::vector<bool> seen(count);
    // More than 2 pixels, and more than a twenty-fifth of the front's: 10 backs count beside 200
    // fronts, as 250 > 200, but not beside 300.
    for (std::size_t i = 0; i < count; ++i) seen[i] = backs[i] > 2 && backs[i] * 25 > fronts[i];
    return seen;
}

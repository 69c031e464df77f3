/*
 * Sorts the triangles of wide scenery meshes into things and moves the tall ones near the ground
 * into meshes of their own. Sorter's constructor finds pieces that hang together, cuts long walls
 * into squares and joins small pieces to larger ones; Take then measures the things and deals out
 * the triangles. The steps share m_pieceOf, which knows a triangle only by its running number over
 * all meshes, so the scenery must not change in between. Take rewrites the scenery itself, so a
 * Sorter is good for one Take.
 */
#include "platform/world/tall_things.h"

#include <bit>
#include <cstring>

namespace {

constexpr float kTall = 1.5f, kWide = 0.8f;  // enough to hide somebody
constexpr float kWidest = 16;                // of one thing
constexpr float kClump = 5;                  // of one that slender pieces make up: canes of bamboo
constexpr float kPieceOfWall = 6;            // longer ones are cut
constexpr float kCell = 4;                   // of the plan in which neighbours are looked up
constexpr uint32_t kNone = ~0u;

// Numbers the places in space, and knows which of them triangles join.
class Corners {
public:
    // A power of two lets Add mask instead of divide, and the extra one keeps a slot free so that
    // its search ends: 15 places get 16 slots, 16 get 32.
    explicit Corners(std::size_t most) : m_slots(std::bit_ceil(most + 1), kNone) {}

    // Hashes the bits of the three floats and goes on from there to the place itself or a free
    // slot. A new place gets the next number and starts as a set of its own, pointing at itself.
    uint32_t Add(const Vector3& place) {
        uint32_t parts[3];
        std::memcpy(parts, &place, sizeof parts);
        uint64_t at =
            (parts[0] * 0x9E3779B97F4A7C15u) ^ (parts[1] * 0xC2B2AE3D27D4EB4Fu) ^ (parts[2] * 0x165667B19E3779F9u);
        // The mask keeps only low bits, and those of a product depend on low bits alone, which are
        // zero in round floats. Folding the upper half in spreads such places out.
        for (at ^= at >> 32;; ++at) {
            uint32_t& slot = m_slots[at & (m_slots.size() - 1)];
            if (slot == kNone) {
                slot = static_cast<uint32_t>(m_places.size());
                m_places.push_back(place);
                m_next.push_back(slot);
            }
            if (m_places[slot] == place) return slot;
        }
    }
    // Follows the links to the corner that stands for the set and shortens the way by pointing
    // each visited corner at the one after next. In the chain 0, 1, 2, 3 a search from 0 links 0
    // to 2 and ends at 3.
    uint32_t First(uint32_t corner) {
        while (m_next[corner] != corner) corner = m_next[corner] = m_next[m_next[corner]];
        return corner;
    }
    // Links the ends of both sets, not the corners themselves, so all that was joined to either
    // comes along. Within one set it changes nothing.
    void Join(uint32_t a, uint32_t b) { m_next[First(a)] = First(b); }
    std::size_t Count() const { return m_places.size(); }

private:
    std::vector<uint32_t> m_slots, m_next;
    std::vector<Vector3> m_places;
};

// Triangles that hang together: a trunk, a ball of leaves, a roof.
struct Piece {
    Bounds bounds;
    // Stays kNone for ground and for walls that were cut up; Take leaves ground in the scenery by
    // this.
    uint32_t thing = kNone;  // the piece that stands for the whole thing

    // At least 0.1, so that a flat upright piece has an area and ShareIn never divides by zero.
    float Width() const { return std::max(bounds.Size().x, 0.1f); }
    float Depth() const { return std::max(bounds.Size().z, 0.1f); }
    bool IsSlender() const { return std::max(Width(), Depth()) < 1; }
    // The share of this piece's plan that lies above or below the other's; for slender ones beside it will do.
    float ShareIn(const Piece& other) const {
        // The slack bridges gaps. Canes 0.2 wide, at 0 to 0.2 and 0.5 to 0.7 in x and level in z,
        // have 0.7 times 1.2 in common; over an area of 0.04 that makes 21. A share can thus
        // exceed 1 and serves only for comparing.
        const float near = IsSlender() ? 1.0f : 0.1f;
        const auto common = [near](float fromA, float toA, float fromB, float toB) {
            return std::max(std::min(toA, toB) - std::max(fromA, fromB) + near, 0.0f);
        };
        const Bounds &a = bounds, &b = other.bounds;
        return common(a.min.x, a.max.x, b.min.x, b.max.x) * common(a.min.z, a.max.z, b.min.z, b.max.z) /
               (Width() * Depth());
    }
};

class Sorter {
public:
    // The order matters: cutting needs whole pieces, and joining must see the cut walls instead of
    // the long ones.
    explicit Sorter(const std::vector<std::shared_ptr<Mesh>>& scenery) : m_scenery(scenery) {
        FindPieces();
        CutWalls();
        JoinPieces();
    }

    std::vector<std::shared_ptr<Mesh>> Take(const Bounds& ground) {
        // Indexed by the piece that stands for the thing; the other boxes stay empty and are
        // skipped below.
        std::vector<Bounds> things(m_pieces.size());
        for (const Piece& piece : m_pieces) {
            if (piece.thing != kNone) things[piece.thing].Add(piece.bounds);
        }
        std::vector<std::shared_ptr<Mesh>> taken(m_pieces.size());
        for (std::size_t i = 0; i < things.size(); ++i) {
            const Bounds& box = things[i];
            if (box.empty || box.Size().y < kTall || std::max(box.Size().x, box.Size().z) < kWide) continue;
            // A house 10 high counts up to 15 outside the ground on each side. What lies farther
            // off stays in the scenery.
            const float reach = box.Size().y * 1.5f;  // so far behind it somebody may be hidden
            if (box.max.x + reach < ground.min.x || box.min.x - reach > ground.max.x) continue;
            if (box.max.z + reach < ground.min.z || box.min.z - reach > ground.max.z) continue;
            taken[i] = std::make_shared<Mesh>();
        }
        std::size_t triangle = 0;
        for (const auto& mesh : m_scenery) {
            Mesh rest;
            // For each old vertex, the mesh it was last copied to and its index there. A corner
            // shared by two things is copied into both, and again if its triangles alternate
            // between them.
            std::vector<std::pair<Mesh*, uint32_t>> moved(mesh->vertices.size());
            for (std::size_t i = 0; i < mesh->indices.size(); i += 3) {
                // Must count on over all meshes just as EachTriangle does, or triangles end up in
                // the wrong things.
                const uint32_t thing = m_pieces[m_pieceOf[triangle++]].thing;
                Mesh* to = thing != kNone && taken[thing] ? taken[thing].get() : &rest;
                for (std::size_t corner = i; corner < i + 3; ++corner) {
                    auto& [owner, index] = moved[mesh->indices[corner]];
                    if (owner != to) {
                        owner = to;
                        index = static_cast<uint32_t>(to->vertices.size());
                        to->vertices.push_back(mesh->vertices[mesh->indices[corner]]);
                    }
                    to->indices.push_back(index);
                }
            }
            Finish(rest);
            // Written back in place, so whoever shares these meshes sees them without the tall
            // things.
            mesh->vertices = std::move(rest.vertices);
            mesh->indices = std::move(rest.indices);
            mesh->parts = std::move(rest.parts);
            mesh->bounds = rest.bounds;
        }
        // Only now, since until here the index in this list is the number of the thing.
        std::erase(taken, nullptr);
        for (const auto& mesh : taken) Finish(*mesh);
        return taken;
    }

private:
    // Expects a freshly filled mesh: the bounds only grow here. One solid part covers all its
    // indices.
    static void Finish(Mesh& mesh) {
        mesh.parts = {{Surface::Solid, 0, static_cast<uint32_t>(mesh.indices.size())}};
        for (const MeshVertex& vertex : mesh.vertices) mesh.bounds.Add(vertex.position);
    }

    template <class Use>
    void EachTriangle(Use use) const {
        std::size_t triangle = 0;
        for (const auto& mesh : m_scenery) {
            const auto at = [&](std::size_t i) -> const Vector3& { return mesh->vertices[mesh->indices[i]].position; };
            for (std::size_t i = 0; i < mesh->indices.size(); i += 3) use(triangle++, at(i), at(i + 1), at(i + 2));
        }
    }

    // Corners are matched by place, not by index, so pieces hang together across doubled vertices
    // and even across meshes. It takes two passes, since a later triangle may still join two sets.
    // The number of indices is the upper limit for corners: two triangles with a common edge have
    // 6 indices but 4 corners.
    void FindPieces() {
        std::size_t count = 0;
        for (const auto& mesh : m_scenery) count += mesh->indices.size();
        Corners corners(count);
        std::vector<uint32_t> firstCorner(count / 3);
        EachTriangle([&](std::size_t triangle, const Vector3& a, const Vector3& b, const Vector3& c) {
            const uint32_t first = firstCorner[triangle] = corners.Add(a);
            corners.Join(first, corners.Add(b));
            corners.Join(first, corners.Add(c));
        });
        std::vector<uint32_t> pieces(corners.Count(), kNone);
        m_pieceOf.resize(firstCorner.size());
        EachTriangle([&](std::size_t triangle, const Vector3& a, const Vector3& b, const Vector3& c) {
            uint32_t& piece = pieces[corners.First(firstCorner[triangle])];
            if (piece == kNone) piece = AddPiece();
            Put(triangle, piece, a, b, c);
        });
    }

    void CutWalls() {
        // Sized before any cut is added, so the cuts themselves are not cut again.
        std::vector<bool> isWall(m_pieces.size());
        for (std::size_t i = 0; i < isWall.size(); ++i) {
            isWall[i] = std::max(m_pieces[i].Width(), m_pieces[i].Depth()) > kWidest && !IsGround(m_pieces[i]);
        }
        std::map<std::tuple<uint32_t, int32_t, int32_t>, uint32_t> cuts;
        EachTriangle([&](std::size_t triangle, const Vector3& a, const Vector3& b, const Vector3& c) {
            const uint32_t whole = m_pieceOf[triangle];
            if (!isWall[whole]) return;
            // The mean of the corners in units of 6: if their x add up to 39, 39 / 18 is 2.17,
            // hence square 2, from 12 to 18. Floor keeps squares below zero apart from square 0. A
            // triangle goes over whole, so a cut may stick out of its square.
            const Vector3 middle = (a + b + c) * (1 / (3 * kPieceOfWall));
            const std::tuple key{whole, static_cast<int32_t>(std::floor(middle.x)),
                                 static_cast<int32_t>(std::floor(middle.z))};
            const auto [cut, isNew] = cuts.try_emplace(key, 0);
            if (isNew) cut->second = AddPiece();
            Put(triangle, cut->second, a, b, c);
        });
        for (std::size_t i = 0; i < isWall.size(); ++i) {
            // Its triangles have all moved to cuts; empty bounds make JoinPieces pass it over.
            if (isWall[i]) m_pieces[i].bounds = {};
        }
    }

    // Smaller pieces belong to the larger one above or below which they lie most.
    void JoinPieces() {
        std::vector<uint32_t> order;
        for (uint32_t i = 0; i < m_pieces.size(); ++i) {
            if (!m_pieces[i].bounds.empty && !IsGround(m_pieces[i])) order.push_back(i);
        }
        const auto area = [&](uint32_t i) { return m_pieces[i].Width() * m_pieces[i].Depth(); };
        // Largest first, so a piece only meets ones at least as large that already have their
        // thing. Stable, so equal ones keep their order.
        std::stable_sort(order.begin(), order.end(), [&](uint32_t a, uint32_t b) { return area(a) > area(b); });
        std::unordered_map<int64_t, std::vector<uint32_t>> plan;
        std::vector<Bounds> things(m_pieces.size());
        for (const uint32_t i : order) {
            Piece& piece = m_pieces[i];
            const auto cell = [](float value) { return static_cast<int64_t>(std::floor(value / kCell)); };
            const auto eachCell = [&](auto use) {
                for (int64_t x = cell(piece.bounds.min.x); x <= cell(piece.bounds.max.x); ++x) {
                    // Packs both cell numbers into one key. Without the mask a negative z would
                    // flip the bits of x.
                    for (int64_t z = cell(piece.bounds.min.z); z <= cell(piece.bounds.max.z); ++z)
                        use(plan[x << 32 ^ (z & 0xFFFFFFFF)]);
                }
            };
            // Less than this share in common leaves the piece a thing of its own.
            float best = 0.3f;
            piece.thing = i;
            eachCell([&](const std::vector<uint32_t>& others) {
                for (const uint32_t other : others) {
                    const float share = piece.ShareIn(m_pieces[other]);
                    if (share <= best) continue;
                    const Bounds& thing = things[m_pieces[other].thing];
                    Bounds both = thing;
                    both.Add(piece.bounds);
                    // A slender piece may widen a clump up to 5 but nothing beyond that: beside a
                    // house 10 long it joins only if the box stays within 10. Others may grow a
                    // thing up to 16.
                    const float most = piece.IsSlender() ? std::max({kClump, thing.Size().x, thing.Size().z}) : kWidest;
                    if (std::max(both.Size().x, both.Size().z) > most) continue;
                    best = share;
                    piece.thing = m_pieces[other].thing;
                }
            });
            things[piece.thing].Add(piece.bounds);
            // Entered only after the search, or the piece would find itself.
            eachCell([&](std::vector<uint32_t>& others) { others.push_back(i); });
        }
    }

    // Wide both ways; a long wall is wide in one direction only.
    static bool IsGround(const Piece& piece) { return std::min(piece.Width(), piece.Depth()) > kWidest; }
    uint32_t AddPiece() {
        m_pieces.emplace_back();
        return static_cast<uint32_t>(m_pieces.size() - 1);
    }
    // Doesn't shrink the piece the triangle came from, so CutWalls has to empty that one itself.
    void Put(std::size_t triangle, uint32_t piece, const Vector3& a, const Vector3& b, const Vector3& c) {
        m_pieceOf[triangle] = piece;
        for (const Vector3* corner : {&a, &b, &c}) m_pieces[piece].bounds.Add(*corner);
    }

    const std::vector<std::shared_ptr<Mesh>>& m_scenery;
    std::vector<uint32_t> m_pieceOf;  // of each triangle
    std::vector<Piece> m_pieces;
};

}  // namespace

std::vector<std::shared_ptr<Mesh>> TakeTallThings(const std::vector<std::shared_ptr<Mesh>>& scenery,
                                                  const Bounds& ground) {
    return Sorter(scenery).Take(ground);
}

#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Texture;

/**
 * The pictures of skeletons, by name. The file is text, one thing a line, parted by blanks:
 *
 *     page dragon.png              the texture of the pictures below, in the folder of this file
 *     wing 2 2 120 64              name, left, top, width and height in pixels, as the picture stands upright
 *     tail 124 2 80 40 rotated     lies turned 90 degrees clockwise in the texture, and covers 40 x 80
 */
class SkeletonAtlas : public RefObject
{
public:
    /** Null, with a log line, when the file or a texture is missing or damaged. */
    static SkeletonAtlas* create(const std::string& file);
    ~SkeletonAtlas() override;

    struct Region
    {
        Texture* texture = nullptr;
        float left = 0;
        float top = 0;
        float width = 0;
        float height = 0;
        bool rotated = false;

        /** Texture coordinates of a place in the upright picture: (0, 0) top left, (1, 1) bottom right. */
        Point textureCoordinate(const Point& share) const;
    };
    /** Null when absent. */
    const Region* findRegion(std::string_view name) const;

private:
    SkeletonAtlas() = default;
    /** Says what is wrong; "" when nothing is. */
    std::string read(const std::string& file);
    std::string readLine(const std::string& line, const std::string& file);

    std::vector<Ref<Texture>> m_pages;
    std::map<std::string, Region, std::less<>> m_regions;
};

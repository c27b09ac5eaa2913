/*
 * Reads a text list of pictures and their textures, then finds a picture by name and turns places
 * in it into texture coordinates. create() starts read(), which hands readLine() one line after
 * the other; a page line sets the texture for the picture lines that follow it, so their order
 * counts. A fault comes back as text and ends the reading at once. Regions hold plain texture
 * pointers, which m_pages keeps valid while the atlas lives.
 */
#include "engine/skeleton/SkeletonAtlas.h"

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"

#include <sstream>

SkeletonAtlas* SkeletonAtlas::create(const std::string& file)
{
    auto* const atlas = new SkeletonAtlas;
    atlas->autorelease();
    const std::string fault = atlas->read(file);
    if (fault.empty())
        return atlas;
    LOG_WARN("skeleton atlas %s: %s", file.c_str(), fault.c_str());
    return nullptr;
}

SkeletonAtlas::~SkeletonAtlas() = default;

std::string SkeletonAtlas::read(const std::string& file)
{
    std::string text;
    if (!CCFileUtils::shared()->isFileExist(file) || !CCFileUtils::shared()->readFile(file, text))
        return "there is no such file";
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number)
    {
        if (const std::string fault = readLine(line, file); !fault.empty())
            return "line " + std::to_string(number) + ": " + fault;
    }
    return m_regions.empty() ? "it has no pictures" : "";
}

std::string SkeletonAtlas::readLine(const std::string& line, const std::string& file)
{
    std::istringstream words(line);
    std::string name;
    if (!(words >> name))
        return "";
    if (name == "page")
    {
        std::string picture;
        words >> picture;
        Texture* const texture =
            picture.empty() ? nullptr
                            : TextureCache::shared()->addImage(CCFileUtils::getPathBeside(file, picture));
        if (!texture)
            return "no texture \"" + picture + '"';
        m_pages.push_back(texture);
        return "";
    }
    if (m_pages.empty())
        return "a picture before the first page";
    Region region{m_pages.back()};
    std::string rotated;
    words >> region.left >> region.top >> region.width >> region.height;
    if (!words)
        return "four numbers are expected";
    // Reaching the end of the line after the fourth number is no failure, so this word may be
    // absent; it then stays empty and the picture counts as upright.
    words >> rotated;
    region.rotated = rotated == "rotated";
    // Turned, a picture covers its height across and its width down: the header's tail reaches
    // from 124 to 164 and from 2 to 82.
    const float right = region.left + (region.rotated ? region.height : region.width);
    const float bottom = region.top + (region.rotated ? region.width : region.height);
    if (!(region.left >= 0 && region.top >= 0 && region.width > 0 && region.height > 0 &&
          right <= static_cast<float>(region.texture->getPixelsWide()) &&
          bottom <= static_cast<float>(region.texture->getPixelsHigh())))
        return '"' + name + "\" lies outside the texture";
    // A name that comes again replaces the earlier picture.
    m_regions.insert_or_assign(name, region);
    return "";
}

Point SkeletonAtlas::Region::textureCoordinate(const Point& share) const
{
    const Point inPicture(share.x * width, share.y * height);
    // The clockwise turn brings the upright top left to the top right in the texture: for the
    // header's tail, (0, 0) becomes pixel (164, 2) and (1, 1) becomes (124, 82).
    const Point inPage = rotated ? Point(left + height - inPicture.y, top + inPicture.x)
                                 : Point(left + inPicture.x, top + inPicture.y);
    return {inPage.x / static_cast<float>(texture->getPixelsWide()),
            inPage.y / static_cast<float>(texture->getPixelsHigh())};
}

const SkeletonAtlas::Region* SkeletonAtlas::findRegion(std::string_view name) const
{
    const auto found = m_regions.find(name);
    return found == m_regions.end() ? nullptr : &found->second;
}

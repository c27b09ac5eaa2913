/*
 * Loads the lists of sprite sheets and finds frames by name. A list is parsed into a FrameList,
 * its texture is fetched, and a frame for each entry goes both into the list's Sheet and into the
 * map of names that spriteFrameByName reads. Sheets own the frames, while the map of names holds
 * bare pointers to those on show, so a frame that leaves its sheet must be replaced or erased
 * there in the same step. Of two sheets with the same name in them, the later covers the earlier
 * until it is removed.
 */
#include "engine/draw/SpriteFrameCache.h"

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"

#include <unordered_map>

namespace
{
struct Sheet
{
    std::unordered_map<std::string, Ref<SpriteFrame>> frames;
    // Kept apart from the frames: a file marked by markFileLoaded counts as loaded with no frames
    // here, while the sheet under "" gets frames without being marked.
    bool loaded = false;
};

/** What a sheet's list tells. */
struct FrameList
{
    struct Frame
    {
        std::string name;
        Rect rect;
        bool rotated;
        Point offset;
        Size whole;
    };

    explicit FrameList(const ValueDict* content);

    std::string textureFile; // "" when it names none
    std::vector<Frame> frames;
};

FrameList::FrameList(const ValueDict* content)
{
    const ValueDict* metadata = content ? content->getDict("metadata") : nullptr;
    if (metadata)
        textureFile = metadata->getText("textureFileName");
    const ValueDict* listed = content ? content->getDict("frames") : nullptr;
    if (!listed)
    {
        LOG_WARN("the list of a sprite sheet has no \"frames\"");
        return;
    }
    for (const auto& [name, number, value] : *listed)
    {
        const auto* entry = dynamic_cast<const ValueDict*>(value);
        if (!entry)
        {
            LOG_WARN("the frame \"%s\" of a sprite sheet is no dictionary", name.c_str());
            continue;
        }
        const Rect rect = rectFromText(entry->getText("rect").c_str());
        // Without a source size the picture counts as untrimmed, and the whole is as large as the
        // rectangle.
        const std::string whole = entry->getText("sourceSize");
        frames.push_back({name, rect, entry->getBool("rotated"),
                          pointFromText(entry->getText("offset").c_str()),
                          whole.empty() ? rect.size : sizeFromText(whole.c_str())});
    }
}
} // namespace

struct SpriteFrameCache::State
{
    // By list file, as its callers name it. Frames added without one are under "".
    std::unordered_map<std::string, Sheet> sheets;
    // What each name shows now: the frame that was added last.
    std::unordered_map<std::string, SpriteFrame*> frames;
    // Popups load their sheets each time, and packaged files stay as they are.
    std::unordered_map<std::string, std::shared_ptr<const FrameList>> packagedLists;

    std::shared_ptr<const FrameList> read(const std::string& file);
    void add(Sheet& sheet, const std::string& name, SpriteFrame* frame);
    void add(Sheet& sheet, const FrameList& list, Texture* texture);
    void remove(Sheet& sheet, const std::string& name);
    void uncover(const std::string& name);
};

/** Null, with a log line, when it can't be read. */
std::shared_ptr<const FrameList> SpriteFrameCache::State::read(const std::string& file)
{
    // The full path is the key, so different names for one file share the parsed list.
    const std::string path = CCFileUtils::shared()->getFullPath(file);
    if (const auto known = packagedLists.find(path); known != packagedLists.end())
        return known->second;
    const ValueDict* content = ValueDict::createWithFile(path);
    if (!content)
        return nullptr;
    auto list = std::make_shared<const FrameList>(content);
    // A list at an absolute path is not kept but read anew each time, so changes to it are seen.
    // Failed reads aren't kept either.
    if (!CCFileUtils::isAbsolutePath(path))
        packagedLists[path] = list;
    return list;
}

void SpriteFrameCache::State::add(Sheet& sheet, const std::string& name, SpriteFrame* frame)
{
    // Both maps change together: storing into the sheet may release an older frame of this name,
    // and the next line replaces the bare pointer to it.
    sheet.frames[name] = frame;
    frames[name] = frame;
}

void SpriteFrameCache::State::add(Sheet& sheet, const FrameList& list, Texture* texture)
{
    for (const FrameList::Frame& frame : list.frames)
        add(sheet, frame.name,
            SpriteFrame::createWithTexture(texture, frame.rect, frame.rotated, frame.offset, frame.whole));
}

void SpriteFrameCache::State::remove(Sheet& sheet, const std::string& name)
{
    // The extracted node keeps the frame alive for the comparison below. If the name shows another
    // sheet's frame, that one stays.
    auto removed = sheet.frames.extract(name);
    if (!removed)
        return;
    if (frames[name] == removed.mapped())
        uncover(name);
}

/** Shows the frame of the same name that another sheet has, if any. */
void SpriteFrameCache::State::uncover(const std::string& name)
{
    // Among several holders the order of the hash map decides, not the order of loading.
    for (const auto& [file, sheet] : sheets)
    {
        auto other = sheet.frames.find(name);
        if (other != sheet.frames.end())
        {
            frames[name] = other->second;
            return;
        }
    }
    frames.erase(name);
}

SpriteFrameCache::SpriteFrameCache() : m_state(new State) {}

SpriteFrameCache::~SpriteFrameCache()
{
    removeSpriteFrames();
    delete m_state;
}

SpriteFrameCache* SpriteFrameCache::shared()
{
    static auto* cache = new SpriteFrameCache;
    return cache;
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& list)
{
    addSpriteFramesWithFile(list, std::string());
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& list, const std::string& textureFile)
{
    if (isFileLoaded(list))
        return;
    const auto content = m_state->read(list);
    if (!content)
        return;
    // The caller's texture goes first, then the one the list names, looked for beside it, then the
    // list's own name: "ui/shop.plist" gives "ui/shop.png".
    std::string path = textureFile;
    if (path.empty() && !content->textureFile.empty())
        path = CCFileUtils::getPathBeside(list, content->textureFile);
    else if (path.empty())
    {
        path = list.substr(0, list.rfind('.')) + ".png";
        LOG_INFO("the sheet \"%s\" names no texture, trying \"%s\"", list.c_str(), path.c_str());
    }
    // The sheet is entered only with a texture at hand, so after a failure the list doesn't count
    // as loaded and a later call tries again.
    if (Texture* texture = TextureCache::shared()->addImage(path))
    {
        Sheet& sheet = m_state->sheets[list];
        m_state->add(sheet, *content, texture);
        sheet.loaded = true;
    }
}

void SpriteFrameCache::addSpriteFramesWithFile(const std::string& list, Texture* texture)
{
    if (isFileLoaded(list))
        return;
    if (const auto content = m_state->read(list))
    {
        Sheet& sheet = m_state->sheets[list];
        m_state->add(sheet, *content, texture);
        sheet.loaded = true;
    }
}

void SpriteFrameCache::addSpriteFramesWithDictionary(ValueDict* list, Texture* texture)
{
    // These frames are tied to no file. To have them removed by a file's name, the caller marks
    // that file with markFileLoaded.
    m_state->add(m_state->sheets[""], FrameList(list), texture);
}

bool SpriteFrameCache::addSpriteFramesWithPackedData(const void*, size_t, Texture*)
{
    // All lists are plain files.
    return false;
}

void SpriteFrameCache::addSpriteFrame(SpriteFrame* frame, const std::string& name)
{
    if (frame)
        m_state->add(m_state->sheets[""], name, frame);
}

bool SpriteFrameCache::isFileLoaded(const std::string& list) const
{
    auto sheet = m_state->sheets.find(list);
    return sheet != m_state->sheets.end() && sheet->second.loaded;
}

void SpriteFrameCache::markFileLoaded(const std::string& list)
{
    // Makes an empty sheet if there is none. From then on, loading this file does nothing.
    m_state->sheets[list].loaded = true;
}

void SpriteFrameCache::removeSpriteFramesFromFile(const std::string& list)
{
    auto found = m_state->sheets.find(list);
    if (found == m_state->sheets.end())
        return;
    // Frames of a file that was only marked came from a dictionary: the file tells their names.
    if (found->second.frames.empty())
    {
        // Only the keys matter here; remove skips names that the sheet under "" doesn't have.
        ValueDict* content = ValueDict::createWithFile(list);
        if (ValueDict* listed = content ? content->getDict("frames") : nullptr)
            for (const auto& entry : *listed)
                m_state->remove(m_state->sheets[""], entry.key);
    }
    // Taken out first, so that none of its frames comes back for another.
    auto sheet = m_state->sheets.extract(list);
    // Each frame goes through remove, so that its name is uncovered or erased. The first entry is
    // asked for anew each time, as the last one has left the map.
    while (!sheet.mapped().frames.empty())
        m_state->remove(sheet.mapped(), std::string(sheet.mapped().frames.begin()->first));
}

void SpriteFrameCache::removeSpriteFrames()
{
    // The bare pointers go before the sheets that own the frames. The load marks go too, so files
    // can be loaded again. Sprites keep their picture, as they hold the texture themselves.
    m_state->frames.clear();
    m_state->packagedLists.clear();
    m_state->sheets.clear();
}

SpriteFrame* SpriteFrameCache::spriteFrameByName(const std::string& name) const
{
    // The pointer is only lent: who keeps it past a removal has to retain it.
    auto frame = m_state->frames.find(name);
    return frame == m_state->frames.end() ? nullptr : frame->second;
}

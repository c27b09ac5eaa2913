#include "Ext/CCLoadSprite.h"

#include "Ext/Everyday.h"
#include "Ext/FrameSpriteLoader.h"
#include "Ext/ImageLoadAsync.h"
#include "Ext/NumberedName.h"
#include "controller/DynamicResourceController.h"
#include "controller/SceneController.h"
#include "engine/base/Log.h"
#include "engine/base/Missing.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/text/BitmapFont.h"
#include "model/GlobalData.h"

#include <ctime>

namespace
{
constexpr const char* commonSheet = "Common/Common_%d.plist";
constexpr const char* worldSheet = "World/World_%d.plist";
constexpr const char* imperialSheet = "Imperial/Imperial_%d.plist";
constexpr const char* generalSheet = "General/General_%d.plist";

constexpr const char* goodsPack = "goods";
constexpr const char* monsterPack = "monsterLayer";
constexpr const char* crossServerMapPack = "ckf_map";

/** On the world map this one stays loaded, whatever its family. */
constexpr int sheetOfWorldMap = 208;

DynamicResourceController* packs()
{
    return DynamicResourceController::getInstance();
}

// Gives a white frame in place of a missing one. Its texture is kept in the cache under the key,
// so it is built on first need and again only if it has left the cache.
SpriteFrame* blankFrame()
{
    constexpr const char* key = "cc_2x2_white_image";
    TextureCache* textures = TextureCache::shared();
    CCSafeObject<Texture> texture = textures->textureForKey(key);
    if (!texture)
    {
        const std::vector<unsigned char> white(2 * 2 * 4, 255);
        texture = new Texture;
        // CCSafeObject holds a reference of its own, so the one that came with new is given back
        // here. Releasing before the assignment would destroy the texture.
        texture->release();
        EXPECT_THAT_OR_LOG(texture->initWithData(white.data(), true, 2, 2, Size(2, 2)),
                           "The 2x2 empty texture was created unsuccessfully.");
        textures->addTexture(texture, key);
    }
    return SpriteFrame::createWithTexture(texture, Rect(0, 0, 2, 2));
}

/** The pack that may hold the type's pictures, "" for none. */
std::string packOf(CCLoadSpriteType type)
{
    switch (type)
    {
    case CCLoadSpriteType::goods:
        return goodsPack;
    case CCLoadSpriteType::monsterBust:
    case CCLoadSpriteType::monster:
        return monsterPack;
    default:
        return {};
    }
}

const char* standInOf(CCLoadSpriteType type)
{
    switch (type)
    {
    case CCLoadSpriteType::monsterBust:
        return "rm_bust.png";
    case CCLoadSpriteType::monster:
        return "rm.png";
    default:
        return "no_iconFlag.png";
    }
}

bool isPackPresent(const std::string& pack)
{
    if (pack == goodsPack)
        return packs()->checkGoodsResource();
    return pack == monsterPack && packs()->checkMonsterLayerRes();
}

// Both ends are included: 1 to 3 are three sheets, and equal ends are one.
void loadOrRelease(const std::string& pattern, int first, int last, bool load)
{
    for (int number = first; number <= last; ++number)
        CCLoadSprite::doResourceByPathIndex(pattern, number, load);
}

/** The castle and all that stands round it, in the style that the player chose. */
void loadOrReleaseCity(bool load)
{
    // Styles lie twenty numbers apart: style 0 takes sheets 1 to 8 and style 1 takes 21 to 28,
    // while 0 and 29 go with any style. The numbers are worked out afresh on release, so the style
    // must still be the one that was loaded.
    const int style = 20 * GlobalData::shared()->buildingPicStyle;
    loadOrRelease(imperialSheet, style + 1, style + 8, load);
    loadOrRelease(imperialSheet, 0, 0, load);
    loadOrRelease(imperialSheet, 29, 29, load);
}

void loadOrReleaseDragonValley(bool load)
{
    // Styles lie ten apart here: style 1 loads 11 and 13 to 17 but releases 11 to 17. The city's
    // sheets follow in both cases.
    const int style = 10 * GlobalData::shared()->buildingPicStyle;
    loadOrRelease(imperialSheet, style + 1, style + 1, load);
    // The scene itself loads this one, in the background.
    if (!load)
        loadOrRelease(imperialSheet, style + 2, style + 2, load);
    loadOrRelease(imperialSheet, style + 3, style + 7, load);
    loadOrReleaseCity(load);
}

void loadOrReleaseScene(int sceneId, bool load)
{
    // std::clock counts processor time in ticks, so the logged difference is neither waiting time
    // nor milliseconds.
    const std::clock_t begin = std::clock();
    switch (sceneId)
    {
    case SceneController::sceneLoading:
        loadOrRelease("Loading/Loading_%d.plist", 1, 2, load);
        break;
    case SceneController::sceneCity:
    case SceneController::sceneCityAgain:
        loadOrReleaseCity(load);
        LOG_INFO("Imperial load resource %lu", static_cast<unsigned long>(std::clock() - begin));
        break;
    case SceneController::sceneBattle:
        loadOrRelease("Battle/Battle_%d.plist", 1, 1, load);
        break;
    case SceneController::scenePve:
        loadOrRelease("PVE/PVE_%d.plist", 3, 3, load);
        break;
    case SceneController::sceneWorld:
        loadOrRelease(worldSheet, 1, 5, load);
        // The flag of loadNameTypeResource asks for release, the reverse of load. Passed on
        // without the "!", it would drop the pack on entering the world map.
        packs()->loadNameTypeResource(crossServerMapPack, !load);
        break;
    case SceneController::sceneDragonValley:
        loadOrReleaseDragonValley(load);
        LOG_INFO("dragon scene load resource %lu", static_cast<unsigned long>(std::clock() - begin));
        break;
    // No sheets are loaded for these ids; they are listed so that they don't end in the warning
    // below.
    case 3:
    case 4:
    case 7:
    case 8:
    case 9:
        break;
    default:
        LOG_WARN("Unknown scene id : %d  Load resource failed!", sceneId);
    }
}
} // namespace

Sprite* CCLoadSprite::createSprite(const std::string& frame)
{
    return Sprite::createWithSpriteFrame(loadResource(frame));
}

Sprite* CCLoadSprite::createSprite(const std::string& frame, bool useFallback, CCLoadSpriteType type)
{
    if (!useFallback || getSF(frame))
        return createSprite(frame);
    const std::string pack = packOf(type);
    if (isPackPresent(pack))
    {
        packs()->loadNameTypeResource(pack, false);
        if (getSF(frame))
            return createSprite(frame);
    }
    Missing::report("frame", frame);
    return createSprite(standInOf(type));
}

NineSprite* CCLoadSprite::createScale9Sprite(const std::string& frame)
{
    return NineSprite::createWithSpriteFrame(loadResource(frame));
}

// Loads no sheet in spite of its name: it gives the cached frame or, after a report, the white
// one.
SpriteFrame* CCLoadSprite::loadResource(const std::string& frame)
{
    if (SpriteFrame* cached = getSF(frame))
        return cached;
    Missing::report("frame", frame);
    return blankFrame();
}

// Null when the cache doesn't hold the frame. Unlike loadResource it neither reports nor replaces,
// so it serves as the test for whether a frame is there.
SpriteFrame* CCLoadSprite::getSF(const std::string& frame)
{
    return SpriteFrameCache::shared()->spriteFrameByName(frame);
}

void CCLoadSprite::doResourceByCommonIndex(int number, bool load)
{
    doResourceByPathIndex(commonSheet, number, load);
}

void CCLoadSprite::doResourceByWorldIndex(int number, bool load)
{
    doResourceByPathIndex(worldSheet, number, load);
}

void CCLoadSprite::doResourceByImperialIndex(int number, bool load)
{
    doResourceByPathIndex(imperialSheet, number, load);
}

void CCLoadSprite::doResourceByGeneralIndex(int number, bool load)
{
    doResourceByPathIndex(generalSheet, number, load);
}

void CCLoadSprite::doResourceByPathIndex(const std::string& pattern, int number, bool load)
{
    if (load)
        doLoadResource(pattern, number);
    else
        doReleaseResource(pattern, number);
}

void CCLoadSprite::doLoadResource(const std::string& pattern, int number)
{
    const std::string path = numberedName(pattern, number);
    // "Common/Common_1.plist" becomes "Common_1", the name by which the packs are asked. A path
    // without "/" works too, as npos + 1 is 0.
    std::string name = path.substr(path.rfind('/') + 1);
    name = name.substr(0, name.rfind('.'));
    if (packs()->checkCommonResource(name))
        packs()->loadNameTypeResource(name, false);
    else
        SpriteFrameCache::shared()->addSpriteFramesWithFile(path);
}

void CCLoadSprite::doReleaseResource(const std::string& pattern, int number)
{
    if (number == sheetOfWorldMap &&
        SceneController::getInstance()->currentSceneId == SceneController::sceneWorld)
        return;
    const std::string path = numberedName(pattern, number);
    // doLoadResource may have taken the sheet from a download or from the game's files and keeps
    // no note of which, so the frames are removed under both paths.
    const std::string downloaded =
        DynamicResourceController::getDownloadPath() + path.substr(path.rfind('/') + 1);
    LOG_INFO("android_test_doReleaseResource[%s]", downloaded.c_str());
    SpriteFrameCache::shared()->removeSpriteFramesFromFile(path);
    SpriteFrameCache::shared()->removeSpriteFramesFromFile(downloaded);
    // Has to come last: frames hold on to their textures, which count as unused only once the
    // frames are gone.
    TextureCache::shared()->removeUnusedTextures();
}

void CCLoadSprite::doLoadResourceAsync(const std::string& pattern, ObjectCallback* callback, int number)
{
    const std::string path = numberedName(pattern, number);
    // A sheet that is already loaded calls back at once, before this function returns, so the
    // caller must have set up what the callback needs beforehand.
    if (SpriteFrameCache::shared()->isFileLoaded(path))
    {
        // Holds the callback through its own run, during which its other owners may let go of it.
        const KeepAlive keep(callback);
        if (callback)
            callback->execute();
        return;
    }
    ValueDict* list = ValueDict::createWithFile(path);
    if (!list)
        return;
    ValueDict* metadata = list->getDict("metadata");
    const std::string named = metadata ? metadata->getText("textureFileName") : std::string();
    std::string texture = CCFileUtils::getPathBeside(path, named);
    if (named.empty())
    {
        // Without a name in the list, the picture is looked for under the sheet's own:
        // "World/World_2.plist" gives "World/World_2.png".
        texture = path.substr(0, path.rfind('.')) + ".png";
        LOG_INFO("the sheet \"%s\" names no texture, trying \"%s\"", path.c_str(), texture.c_str());
    }
    const CCSafeObject<ImageLoadAsync> request = new ImageLoadAsync;
    request->release();
    request->setSuccessCallback(callback);
    request->setPlistPath(path);
    request->setDic(list);
    // The texture cache keeps the request until it is answered.
    TextureCache::shared()->addImageAsync(texture, request, &ImageLoadAsync::addImageCallback);
}

void CCLoadSprite::doLoadCommonResourceAsync()
{
    if (packs()->getInitedCommon())
        packs()->downLoadAllCommon();
    else
        packs()->sendGetCommonCMD();
}

// Reads the sheet's list and not its texture, so it also works for a sheet that isn't loaded. A
// missing list, "frames" part or entry gives a default Size.
Size CCLoadSprite::getSpriteSize(const std::string& pattern, int number, const std::string& frame)
{
    ValueDict* list = ValueDict::createWithFile(numberedName(pattern, number));
    ValueDict* frames = list ? list->getDict("frames") : nullptr;
    ValueDict* entry = frames ? frames->getDict(frame) : nullptr;
    return entry ? sizeFromText(entry->getText("sourceSize").c_str()) : Size();
}

void CCLoadSprite::loadCommonResource()
{
    loadOrRelease(commonSheet, 1, 3, true);
    const std::string folder = DynamicResourceController::getDownloadPath();
    // The HD sheet comes in addition to the plain one, and only where its list lies in the
    // download folder.
    if (isHD() && CCFileUtils::shared()->isFileExist(folder + "Common/Common_1_hd.plist"))
        doLoadResource(folder + "Common/Common_%d_hd.plist", 1);
    doResourceByCommonIndex(308, true);
    doResourceByCommonIndex(2000, true);
    // Else the first list that writes in it would wait for it.
    if (const BitmapFont* font = BitmapFont::fontWithFile("Arial_Bold_Regular.fnt"))
        font->getTexture();
}

void CCLoadSprite::loadResourceBySceneId(int sceneId)
{
    loadOrReleaseScene(sceneId, true);
    // Started once the scene's own sheets have been dealt with; releasing a scene has no such
    // step.
    FrameSpriteLoader::getInstance()->start();
}

void CCLoadSprite::releaseResourceBySceneId(int sceneId)
{
    loadOrReleaseScene(sceneId, false);
}

void CCLoadSprite::releaseCommonResourceForWorld()
{
    // Sheet 2000, which loadCommonResource loads as well, isn't among those released here.
    loadOrRelease(commonSheet, 1, 3, false);
    doResourceByCommonIndex(308, false);
}

void CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType type)
{
    const std::string pack = packOf(type);
    // A type without a pack has nothing to release, so "" isn't passed on as a name.
    if (!pack.empty())
        releaseDynamicResourceByName(pack);
}

void CCLoadSprite::releaseDynamicResourceByName(const std::string& pack)
{
    // True asks for release here; the loading calls pass false.
    packs()->loadNameTypeResource(pack, true);
}

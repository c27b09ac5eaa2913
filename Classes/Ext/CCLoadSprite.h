#pragma once

#include <string>

class NineSprite;
class ObjectCallback;
class Sprite;
class SpriteFrame;
struct Size;

/** What a frame name stands for: it tells the downloadable pack that may hold it, and the stand-in. */
enum class CCLoadSpriteType
{
    icon = 0,
    goods = 1,
    equipment = 2,
    monsterBust = 5,
    monster = 6
};

/**
 * The sprite sheets, by family and number or by scene, and sprites by frame name. Sheets are not counted:
 * loading one twice is free, one release takes it from everybody. A downloaded copy goes before the packaged
 * one.
 */
class CCLoadSprite
{
public:
    // Pictures. A missing frame shows as a small white square.
    static Sprite* createSprite(const std::string& frame);
    /** With `useFallback`, a missing frame is looked for in the type's pack, else its stand-in shows. */
    static Sprite* createSprite(const std::string& frame, bool useFallback,
                                CCLoadSpriteType type = CCLoadSpriteType::icon);
    static NineSprite* createScale9Sprite(const std::string& frame);
    /** Never null. */
    static SpriteFrame* loadResource(const std::string& frame);
    /** Null when no loaded sheet has it. */
    static SpriteFrame* getSF(const std::string& frame);

    // Sheets: `load` true loads it at once, false releases it.
    static void doResourceByCommonIndex(int number, bool load);
    static void doResourceByWorldIndex(int number, bool load);
    static void doResourceByImperialIndex(int number, bool load);
    static void doResourceByGeneralIndex(int number, bool load);
    /** Patterns such as "Imperial/Imperial_%d.plist". */
    static void doResourceByPathIndex(const std::string& pattern, int number, bool load);
    static void doLoadResource(const std::string& pattern, int number);
    static void doReleaseResource(const std::string& pattern, int number);

    // In the background
    /**
     * Decodes the texture on a worker. The callback gets it as its object on the GL thread; at once and
     * without an object when the sheet is loaded; never when a file is missing.
     */
    static void doLoadResourceAsync(const std::string& pattern, ObjectCallback* callback, int number);
    /** Fetches the downloadable common sheets. */
    static void doLoadCommonResourceAsync();
    /** From the sheet's list, which need not be loaded; (0, 0) when that lacks the frame. */
    static Size getSpriteSize(const std::string& pattern, int number, const std::string& frame);

    // Sets of sheets
    /** What is used from start-up on. */
    static void loadCommonResource();
    /** "spriteLoadComplete" is posted on the next frame. */
    static void loadResourceBySceneId(int sceneId);
    static void releaseResourceBySceneId(int sceneId);
    static void releaseCommonResourceForWorld();
    /** A battle keeps them all. */
    static void releaseCommonResourceForBattle() {}

    // Downloaded packs
    /** Views call it when they leave, with the type that they passed to `createSprite`. */
    static void releaseDynamicResourceByType(CCLoadSpriteType type);
    static void releaseDynamicResourceByName(const std::string& pack);
};

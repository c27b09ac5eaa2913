#pragma once

#include "engine/base/RefObject.h"

#include <string>

class SpriteFrame;
class Texture;
class ValueDict;

/** Frames by name. Sheets are not counted: loading twice is free, one removal takes the frames from all. */
class SpriteFrameCache : public RefObject
{
public:
    static SpriteFrameCache* shared();

    /** Adds a list file and the texture it names. */
    void addSpriteFramesWithFile(const std::string& list);
    void addSpriteFramesWithFile(const std::string& list, Texture* texture);
    void addSpriteFramesWithFile(const std::string& list, const std::string& textureFile);
    void addSpriteFramesWithDictionary(ValueDict* list, Texture* texture);
    /** From the engine's packed container; false for other bytes, as those of plain files. */
    bool addSpriteFramesWithPackedData(const void* data, size_t length, Texture* texture);
    void addSpriteFrame(SpriteFrame* frame, const std::string& name);

    bool isFileLoaded(const std::string& list) const;
    void markFileLoaded(const std::string& list);

    void removeSpriteFramesFromFile(const std::string& list);
    void removeSpriteFrames();

    /** Null when absent. */
    SpriteFrame* spriteFrameByName(const std::string& name) const;

private:
    SpriteFrameCache();
    ~SpriteFrameCache() override;
    struct State;
    State* m_state;
};

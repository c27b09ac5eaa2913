#pragma once

#include "engine/base/RefObject.h"

#include <string>

/** The packs of pictures and sounds that are downloaded while the game runs. */
class DynamicResourceController : public RefObject
{
public:
    static DynamicResourceController* getInstance();

    // Whether a pack is here in its current version; asking for one that is not fetches it.
    bool checkGoodsResource();
    bool checkMonsterLayerRes();
    /** The map of the cross-server war. */
    bool checkServerFightResource();

    /** Adds a downloaded sheet's frames, or takes them away. */
    void loadNameTypeResource(const std::string& name, bool release);

    // The common sheets
    /** Whether the downloaded sheet, such as "Common_305", goes before the packaged one. */
    bool checkCommonResource(const std::string& name);
    /** Whether the list of the downloadable ones has come. */
    virtual bool getInitedCommon() const { return m_initedCommon; }
    /** Asks for that list, unless it has come. */
    void sendGetCommonCMD();
    /** Fetches those that are not current. */
    void downLoadAllCommon();

    void downloadSoundResource(const std::string& name);

private:
    bool m_initedCommon = false;
};

#pragma once

#include "engine/base/RefObject.h"

#include <map>
#include <string>

class ValueDict;

/** The packs of pictures and sounds that are fetched while the game runs. Lives as long as the process. */
class DynamicResourceController : public RefObject
{
public:
    /** A notice with a pack's name: it can be used now. */
    static constexpr const char* downloadFinish = "msg.dynamic.download.finish";

    static DynamicResourceController* getInstance();
    std::string getDownloadPath();

    // What the server announces at log-in
    void initServerFightInfo(ValueDict* params);
    void initGoodsInfo(ValueDict* params);
    void initMonsterInfo(ValueDict* params);
    void initThorneInfo(ValueDict* params);
    void initMonsterLayerInfo(ValueDict* params);
    void initMinimapViewInfo(ValueDict* params);
    void initHDCCBInfo(ValueDict* params);
    void initHDResourceInfo(ValueDict* params);
    /** Asks for the common packs, unless they are known. */
    void sendGetCommonCMD();
    void initCommonInfo(RefObject* packs);
    virtual bool getInitedCommon() { return m_initedCommon; }

    // Whether a pack can be used now; when not, its download is queued
    bool checkGoodsResource();
    bool checkMonsterResource();
    bool checkThorneResource();
    bool checkServerFightResource();
    bool checkMinimapViewResource();
    bool checkMonsterLayerRes();
    bool checkHDCCB();
    bool checkHDResource();
    bool checkMainCityResource(const std::string& skinName, const std::string& md5);
    bool checkCommonResource(const std::string& sheetStem);
    void checkSoundResource();
    void downloadSoundResource(const std::string& packName);
    void downLoadAllCommon();

    /** A downloaded sheet; `release` lets it go. */
    void loadNameTypeResource(const std::string& name, bool release);
    void initMainCityConfig(const std::string& skinName, std::map<std::string, std::string>& configuration);

private:
    bool m_initedCommon = false;
};

#pragma once

#include "engine/base/RefObject.h"

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

class PackDelivery;
class ValueDict;

/** A pack as the server announces it, or the job of fetching it. */
struct DynamicResource
{
    enum Type
    {
        sound = 0,
        byVersion = 1,
        byName = 2 // known by its digest, as sounds are
    };

    std::string name;
    std::string localVersion; // what was installed when the job was queued
    std::string version;      // in a job the digest, unless the type is `byVersion`
    std::string md5;          // of the zip
    int checkSize = 0;        // free space that it needs
    bool perPlatform = true;  // its textures are pairs of ETC files
    Type type = sound;
};

/**
 * The packs of pictures and sounds that are fetched while the game runs, one at a time. Lives as long as the
 * process, and what a pack was first announced as holds that long, unless it was fetched in vain. GL thread
 * only.
 *
 * Catalogue and checks are in DynamicResourceController.cpp, jobs and records in DynamicResourceJobs.cpp.
 */
class DynamicResourceController : public RefObject
{
public:
    /** A notice with a pack's name: it can be used now. */
    static constexpr const char* downloadFinish = "msg.dynamic.download.finish";

    static DynamicResourceController* getInstance();
    DynamicResourceController();
    /** Ends a running download. */
    ~DynamicResourceController() override;

    static std::string getDownloadPath();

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
    /** False once the fetch has ended, also when it has brought nothing. */
    bool isFetchingServerFight() const { return isQueued("ckf_map"); }
    bool checkMinimapViewResource();
    bool checkMonsterLayerRes();
    bool checkHDCCB();
    bool checkHDResource();
    bool checkMainCityResource(const std::string& skinName, const std::string& md5);
    bool hasVersionTypeResource(const std::string& name, const std::string& version, int checkSize,
                                const std::string& md5);
    bool hasNameTypeResource(const std::string& name, int checkSize, const std::string& md5,
                             bool perPlatform);
    /** Whether the downloaded sheet may stand for the shipped one; queues nothing. */
    bool checkCommonResource(const std::string& sheetStem);
    void checkSoundResource();
    void downloadSoundResource(const std::string& packName);
    void downLoadAllCommon();
    /** Whether all its files are there. */
    static bool checkResourceFile(const std::string& name, bool perPlatform);

    /** A downloaded sheet; `release` lets it go. */
    void loadNameTypeResource(const std::string& name, bool release);
    void initMainCityConfig(const std::string& skinName, std::map<std::string, std::string>& configuration);

private:
    using Pairs = std::map<std::string, std::string>;

    static constexpr const char* commonStatusKey = "dr_common_oldv";
    static std::string installedKey(const std::string& name) { return "DRVersion_client_" + name; }
    static std::string downloadedKey(const std::string& name) { return "DRVersion_download_" + name; }
    /** Lines of "key=value". */
    static void readPairs(const std::string& path, Pairs& pairs, bool keepsEmpty);

    bool registerPack(const ValueDict* params, const char* name, const char* versionKey, const char* md5Key,
                      const char* furtherKey);
    const DynamicResource* findPack(const std::string& name) const;
    bool checkVersionPack(const std::string& name);
    bool isReady(const DynamicResource& job);
    /** Installed, with all its files. */
    static bool isUsable(const DynamicResource& pack);
    std::string loadCommonStatus();
    void saveCommonStatus(int sheetNumber, bool isCurrent);

    // The two files that mirror the stored digests
    void initMD5Map();
    void mirrorInstalled(const std::string& name, const std::string& value);
    void mirrorDownloaded(const std::string& name, const std::string& value);
    void mirrorStored(const std::string& name);

    // Jobs
    bool isQueued(const std::string& name) const;
    /** It has come a moment ago, whole or damaged, and is not fetched again now. */
    bool isResting(const DynamicResource& job) const;
    /** It has come, but was damaged or lacks a file: a later announcement may correct it. */
    bool wasFetchedInVain(const DynamicResource& pack) const;
    void queue(const DynamicResource& job);
    void popFromQueue();
    void startDownload();
    void takeStage(int stage);
    /** False when the zip is no good, and the pack must be fetched again. */
    bool installKeptZip(const DynamicResource& job);
    void recordInstall(const DynamicResource& job);
    void saveDownloadVersion(float);
    void saveClientVersion(float);
    void sendNotification(float);
    void finishAndtryNext(float);

    bool m_isDownloading = false;
    std::unique_ptr<PackDelivery> m_delivery;
    std::deque<DynamicResource> m_queue; // the running job stays in front until it ends
    DynamicResource m_current;
    std::vector<DynamicResource> m_resources; // as announced
    bool m_initedCommon = false;
    Pairs m_md5Map;
    Pairs m_unzipMd5Map;
    std::map<std::string, double> m_restsUntil; // by name, version and digest, on the running clock
};

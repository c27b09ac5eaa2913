/*
 * Keeps the packs that the server has announced and decides, when one is asked for, whether the
 * files on disk will do. Announcements land in m_resources; a check takes its pack from there, or
 * the digest from its caller, and compares it with the record in UserDefaults and the files below
 * the download folder. A pack that falls short is unpacked from a zip left by an earlier download
 * or goes into m_queue, and the check answers false until a later call finds it installed. Version
 * packs must be announced before their checks have any effect.
 */
#include "controller/DynamicResourceController.h"

#include "Ext/CCCommonUtils.h"
#include "Net/command/RecordCommands.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"

#include <algorithm>

namespace
{
constexpr int usualCheckSize = 1024;

/** The common sheets that a pack may replace. The stored status has a character for each, in this order. */
constexpr int SmallCommonList[] = {4,   5,   6,   7,   8,   11,  100, 101, 102, 104, 105,
                                   200, 201, 202, 203, 204, 205, 206, 207, 208, 209, 305,
                                   308, 310, 500, 501, 502, 503, 504, 505, 506, 508, 509};
// 33 at present, and also the answer for a name that is not listed. New numbers belong at the end:
// a stored status is read by place, so one put in the middle would shift the marks behind it to
// the wrong sheets.
constexpr size_t commonCount = std::size(SmallCommonList);
// Also what saveCommonStatus pads with, so a sheet without a verdict of its own counts as current
// and its file decides.
constexpr char current = '0';
constexpr char outdated = '1';

std::string commonName(int sheetNumber)
{
    return "Common_" + std::to_string(sheetNumber);
}

/** `commonCount` for any other name. */
size_t commonPlaceOf(const std::string& name)
{
    // Each number is compared as a name: "Common_7" gives 3, while "Common_301" is not listed and
    // gives 33.
    return std::ranges::find(SmallCommonList, name, commonName) - SmallCommonList;
}

bool isSoundPack(const std::string& name)
{
    return name == "bgsound" || name == "effsound";
}

bool exists(const std::string& path)
{
    return CCFileUtils::shared()->isFileExist(path);
}

bool hasMusic()
{
    // For checkSoundResource the record of "bgsound" is not enough: the pack counts as missing
    // when one of these two tracks has gone from the disk.
    const std::string folder = CCFileUtils::shared()->getWritablePath() + "sounds/background/";
    return exists(folder + "m_city.ogg") && exists(folder + "m_field.ogg");
}

DynamicResource soundJob(const DynamicResource& pack, int checkSize)
{
    // The digest takes the place of the version, because the installed and downloaded records of
    // sound packs are compared with the digest.
    return {.name = pack.name, .version = pack.md5, .md5 = pack.md5, .checkSize = checkSize};
}

/** Below the download folder. */
std::vector<std::string> filesOf(const std::string& name, bool perPlatform)
{
    const bool isPad = CCCommonUtils::isPad();
    if (name == "hdccb")
        return {isPad ? "ccbi/gameUI_HD.ccbi" : "hdccb.plist", "hdccbi/gameUI_HD.ccbi"};

    std::string folder;
    std::string stem = name;
    std::string sheet = name + ".plist";
    if (name == "monster")
    {
        stem = "World_3";
        sheet = "World_3.atlas";
    }
    else if (name == "thorne")
    {
        stem = "Common_301";
        sheet = "Common_301.plist";
    }
    else if (name == "hdres")
    {
        folder = "Common/";
        stem = "Common_101_hd";
        sheet = isPad ? "Common/Common_101_hd.plist" : sheet;
    }
    if (!perPlatform)
        return {sheet, folder + stem + ".pvr.ccz"};
    // "goods" gives goods.plist, _alpha_goods.pkm and _alpha_goods_alpha.pkm; "monster" gives
    // World_3.atlas with the same pair for World_3.
    return {sheet, folder + "_alpha_" + stem + ".pkm", folder + "_alpha_" + stem + "_alpha.pkm"};
}
} // namespace

DynamicResourceController* DynamicResourceController::getInstance()
{
    // Never deleted, so the scheduled steps and the download callback, which work on this object,
    // cannot outlive it.
    static auto* instance = new DynamicResourceController;
    return instance;
}

std::string DynamicResourceController::getDownloadPath()
{
    return CCFileUtils::shared()->getWritablePath() + "dresource/";
}

// What the server announces

bool DynamicResourceController::registerPack(const ValueDict* params, const char* name,
                                             const char* versionKey, const char* md5Key,
                                             const char* furtherKey)
{
    // The further key only has to be present, its value is not read. Packs that pass null for it,
    // "hdccb" and "hdres", need no more than the version key.
    if (!params || !params->has(versionKey) ||
        (furtherKey && !(params->has(md5Key) && params->has(furtherKey))))
        return false;
    // findPack takes the first entry of a name, so an announcement appended behind an older one
    // has no effect. Dropping a pack that came but cannot be used lets the new version or digest
    // take over.
    std::erase_if(m_resources, [&](const DynamicResource& known)
                  { return known.name == name && wasFetchedInVain(known); });
    const std::string version = params->getText(versionKey);
    if (version == "0.0.0") // switched off
        return false;
    m_resources.push_back({.name = name, .version = version, .md5 = params->getText(md5Key)});
    // True even if an older entry stays in force; the caller's check then goes by that one.
    return true;
}

void DynamicResourceController::initServerFightInfo(ValueDict* params)
{
    // The answer is dropped: the check is called because it queues the download of a pack that is
    // not ready. The other version packs do the same, except goods.
    if (registerPack(params, "ckf_map", "ckf_mapVersion", "ckf_mapMd5Android", "ckf_mapMd5Ios"))
        checkServerFightResource();
}

/** Fetched only when a picture of it is missed. */
void DynamicResourceController::initGoodsInfo(ValueDict* params)
{
    registerPack(params, "goods", "goodsVersion", "goodsMd5Android", "goodsMd5Ios");
}

void DynamicResourceController::initMonsterInfo(ValueDict* params)
{
    if (registerPack(params, "monster", "monsterVersion", "monsterMd5Android", "monsterMd5Ios"))
        checkMonsterResource();
}

void DynamicResourceController::initThorneInfo(ValueDict* params)
{
    if (registerPack(params, "thorne", "thorneVersion", "thorneMd5Android", "thorneMd5Ios"))
        checkThorneResource();
}

void DynamicResourceController::initMonsterLayerInfo(ValueDict* params)
{
    if (registerPack(params, "monsterLayer", "monsterLayerVersion", "monsterLayerMd5Android",
                     "monsterLayerMd5Ios"))
        checkMonsterLayerRes();
}

void DynamicResourceController::initMinimapViewInfo(ValueDict* params)
{
    if (registerPack(params, "miniMapView", "miniMapView_version", "miniMapView_md5_android",
                     "miniMapView_md5_ios"))
        checkMinimapViewResource();
}

void DynamicResourceController::initHDCCBInfo(ValueDict* params)
{
    if (registerPack(params, "hdccb", "HDCCBVersion", "HDCCBMd5Android", nullptr))
        checkHDCCB();
}

void DynamicResourceController::initHDResourceInfo(ValueDict* params)
{
    if (registerPack(params, "hdres", "HDResVersion", "HDResMd5Android", nullptr))
        checkHDResource();
}

void DynamicResourceController::sendGetCommonCMD()
{
    if (!m_initedCommon)
        (new DRConfigCommand)->sendAndRelease();
}

void DynamicResourceController::initCommonInfo(RefObject* packs)
{
    // Set before the null test, so that a reply without packs also stops sendGetCommonCMD from
    // asking again.
    m_initedCommon = true;
    if (!packs)
        return;
    for (const ValueDict* entry : recordsOf(dynamic_cast<ValueArray*>(packs)))
    {
        const DynamicResource pack = {.name = entry->getText("name"),
                                      .version = entry->getText("version"),
                                      .md5 = entry->getText("androidmd5"),
                                      .checkSize = entry->getInt("checksize")};
        const bool isWhole = entry->has("version") && entry->has("checksize") && entry->has("iosmd5");
        if (isWhole && !pack.md5.empty() &&
            (commonPlaceOf(pack.name) < commonCount || isSoundPack(pack.name)))
            m_resources.push_back(pack);
    }
    // Sheets go before sounds, as the queue is worked from the front.
    downLoadAllCommon();
    checkSoundResource();
}

const DynamicResource* DynamicResourceController::findPack(const std::string& name) const
{
    // The first match wins, which keeps an earlier announcement in force. The pointer leads into
    // m_resources and is void once packs are added or erased.
    const auto found = std::ranges::find(m_resources, name, &DynamicResource::name);
    return found == m_resources.end() ? nullptr : &*found;
}

// Whether a pack can be used

bool DynamicResourceController::checkVersionPack(const std::string& name)
{
    const DynamicResource* pack = findPack(name);
    return pack && hasVersionTypeResource(name, pack->version, usualCheckSize, pack->md5);
}

bool DynamicResourceController::checkGoodsResource()
{
    return checkVersionPack("goods");
}

bool DynamicResourceController::checkMonsterResource()
{
    return checkVersionPack("monster");
}

bool DynamicResourceController::checkThorneResource()
{
    return checkVersionPack("thorne");
}

bool DynamicResourceController::checkServerFightResource()
{
    return checkVersionPack("ckf_map");
}

bool DynamicResourceController::checkMinimapViewResource()
{
    return checkVersionPack("miniMapView");
}

bool DynamicResourceController::checkMonsterLayerRes()
{
    return checkVersionPack("monsterLayer");
}

bool DynamicResourceController::checkHDCCB()
{
    return checkVersionPack("hdccb");
}

bool DynamicResourceController::checkHDResource()
{
    return checkVersionPack("hdres");
}

bool DynamicResourceController::checkMainCityResource(const std::string& skinName, const std::string& md5)
{
    // Needs no announcement: the caller brings the digest, which serves as the version too.
    return hasNameTypeResource(skinName, usualCheckSize, md5, true);
}

bool DynamicResourceController::hasVersionTypeResource(const std::string& name, const std::string& version,
                                                       int checkSize, const std::string& md5)
{
    const std::string installed = UserDefaults::shared()->getText(installedKey(name));
    // A queued name, the running job included, is refused first, which keeps a second job for it
    // out of the queue.
    return !isQueued(name) &&
           isReady({name, installed, version, md5, checkSize, true, DynamicResource::byVersion});
}

bool DynamicResourceController::hasNameTypeResource(const std::string& name, int checkSize,
                                                    const std::string& md5, bool perPlatform)
{
    if (isQueued(name))
        return false;
    mirrorStored(name);
    return isReady({name, "", md5, md5, checkSize, perPlatform, DynamicResource::byName});
}

/** When it is not, the job is done from a kept zip or queued; its notice tells when to ask again. */
bool DynamicResourceController::isReady(const DynamicResource& job)
{
    if (isUsable(job))
        return true;
    // Comes before both ways of getting the pack. Without it, one that arrived damaged and is
    // asked for in every frame would be fetched over and over.
    if (isResting(job))
        return false;
    const UserDefaults* saved = UserDefaults::shared();
    // Installed "1.0.2", downloaded "1.0.3" and wanted "1.0.3" means that the zip still waits to
    // be unpacked. When "1.0.3" is installed already but a file is missing, no zip is kept and the
    // pack is fetched.
    const bool isKept = saved->getText(installedKey(job.name)) != job.version &&
                        saved->getText(downloadedKey(job.name)) == job.version;
    // installKeptZip answers true when space is short as well, and then nothing is queued either.
    if (!isKept || !installKeptZip(job))
        queue(job);
    // False even if the zip has just been installed: the next call finds the pack usable.
    return false;
}

bool DynamicResourceController::isUsable(const DynamicResource& pack)
{
    // Both halves are needed: a record can outlive deleted files, and files may be left from an
    // older version.
    return UserDefaults::shared()->getText(installedKey(pack.name)) == pack.version &&
           checkResourceFile(pack.name, pack.perPlatform);
}

bool DynamicResourceController::checkResourceFile(const std::string& name, bool perPlatform)
{
    return std::ranges::all_of(filesOf(name, perPlatform),
                               [](const std::string& file) { return exists(getDownloadPath() + file); });
}

// Common sheets

void DynamicResourceController::downLoadAllCommon()
{
    if (!TextureCache::shared()->isUsingDownloadedTextures())
        return;
    // The outer loop runs over the list, so sheets are queued in its order, 4 first and 509 last,
    // however the server sorted them.
    for (const int number : SmallCommonList)
    {
        for (const DynamicResource& pack : m_resources)
        {
            // A sheet that has to be fetched is marked outdated meanwhile; recordInstall marks it
            // current once it has come.
            if (pack.name == commonName(number))
                saveCommonStatus(number, hasNameTypeResource(pack.name, pack.checkSize, pack.md5, true));
        }
    }
}

bool DynamicResourceController::checkCommonResource(const std::string& sheetStem)
{
    const size_t place = commonPlaceOf(sheetStem);
    if (place == commonCount)
        return false;
    const std::string status = loadCommonStatus();
    // An empty or too short status gives false, so a downloaded sheet is not used before a verdict
    // is stored. With "0001", "Common_7" is at place 3, finds '1' and is refused.
    return place < status.size() && status[place] != outdated &&
           exists(getDownloadPath() + "_alpha_" + sheetStem + ".pkm");
}

std::string DynamicResourceController::loadCommonStatus()
{
    const std::string status = UserDefaults::shared()->getText(commonStatusKey);
    if (!status.empty())
        mirrorInstalled(commonStatusKey, status);
    return status;
}

void DynamicResourceController::saveCommonStatus(int sheetNumber, bool isCurrent)
{
    std::string status = loadCommonStatus();
    const size_t place = commonPlaceOf(commonName(sheetNumber));
    if (place == commonCount)
        return;
    // Pads but never cuts, so a longer stored status keeps its tail. Marking sheet 6 outdated in
    // an empty status gives "001" followed by thirty '0'.
    status.resize(std::max(status.size(), commonCount), current);
    status[place] = isCurrent ? current : outdated;
    UserDefaults::shared()->setText(commonStatusKey, status);
    UserDefaults::shared()->flush();
    mirrorInstalled(commonStatusKey, status);
}

// Sounds

void DynamicResourceController::checkSoundResource()
{
    if (!m_initedCommon)
        return;
    const UserDefaults* saved = UserDefaults::shared();
    for (const DynamicResource& pack : m_resources)
    {
        // The zip of a queued pack is its job's.
        if (!isSoundPack(pack.name) || isQueued(pack.name))
            continue;
        mirrorStored(pack.name);
        const DynamicResource job = soundJob(pack, pack.checkSize);
        // With the wanted digest installed, "effsound" is settled by its record, while "bgsound"
        // needs its tracks too. Otherwise a kept zip of that digest is unpacked at once, and one
        // that fails leaves the pack unsettled.
        const bool isSettled =
            saved->getText(installedKey(pack.name)) == pack.md5
                ? pack.name == "effsound" || hasMusic()
                : saved->getText(downloadedKey(pack.name)) == pack.md5 && installKeptZip(job);
        // Pushed without starting, unlike queue(): the loop lines up the sounds first, and
        // popFromQueue starts one afterwards unless a job is running.
        if (!isSettled && !isResting(job))
            m_queue.push_back(job);
    }
    popFromQueue();
}

void DynamicResourceController::downloadSoundResource(const std::string& packName)
{
    const DynamicResource* pack = findPack(packName);
    if (!pack || isQueued(packName))
        return;
    // The records are not consulted, so even an installed pack is fetched again; a queued or
    // resting one is left alone.
    if (const DynamicResource job = soundJob(*pack, usualCheckSize); !isResting(job))
        queue(job);
}

// Using what has come

void DynamicResourceController::loadNameTypeResource(const std::string& name, bool release)
{
    const std::string sheet = getDownloadPath() + name + ".plist";
    LOG_INFO("android_test_loadNameTypeResourceName[%s]", sheet.c_str());
    if (!exists(sheet))
    {
        LOG_INFO("android_test_loadNameTypeResourceName[%s]_file_not_exite", sheet.c_str());
        return;
    }
    if (!release)
    {
        SpriteFrameCache::shared()->addSpriteFramesWithFile(sheet);
        return;
    }
    // The frames leave their cache before the texture they are cut from, so none are on offer for
    // a texture that has been dropped.
    SpriteFrameCache::shared()->removeSpriteFramesFromFile(sheet);
    const std::string texture = getDownloadPath() + "_alpha_" + name + ".pkm";
    if (TextureCache::shared()->textureForKey(texture))
    {
        TextureCache::shared()->removeTextureForKey(texture);
        LOG_INFO("DynamicResource_texutre_remove:[%s]", texture.c_str());
    }
}

void DynamicResourceController::initMainCityConfig(const std::string& skinName,
                                                   std::map<std::string, std::string>& configuration)
{
    // Adds to the given map: keys from the file replace those present, others stay, and a missing
    // file changes nothing.
    readPairs(getDownloadPath() + "skinparticle/" + skinName + ".config", configuration, false);
}

void DynamicResourceController::readPairs(const std::string& path, Pairs& pairs, bool keepsEmpty)
{
    if (!exists(path))
        return;
    for (const std::string& line : CCCommonUtils::splitString(CCFileUtils::shared()->readFile(path), "\r\n"))
    {
        const std::vector<std::string> pieces = CCCommonUtils::splitString(line, "=");
        // When a key occurs twice, the later line wins. A line such as "Common_7=" yields one
        // piece and is kept as an empty value only on request, as initMD5Map does for the
        // downloaded digests.
        if (pieces.size() >= 2)
            pairs[pieces[0]] = pieces[1];
        else if (keepsEmpty && pieces.size() == 1 && line.find('=') != std::string::npos)
            pairs[pieces[0]] = "";
    }
}

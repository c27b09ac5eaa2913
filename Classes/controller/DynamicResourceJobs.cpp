/*
 * Works through the queued jobs one at a time and keeps the records of what has come. popFromQueue
 * copies the front job to m_current and starts a PackDelivery; its stages reach takeStage, which
 * schedules the steps that write the records, post the notice and end in finishAndtryNext, where
 * the slot is freed and the next job starts. Those steps read m_current, so it must not change
 * before then. Kept zips bypass the queue through installKeptZip. Digests are stored in
 * UserDefaults and mirrored to two files.
 */
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/PackDelivery.h"
#include "Ext/PackFile.h"
#include "controller/DynamicResourceController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"

#include <algorithm>

// Fetching and installing packs, and the records of what is installed.

namespace
{
constexpr const char* installedFile = "dynamicmd5version.bin";
// Despite its name, this one mirrors the downloaded records: the digests of zips that wait to be
// installed, empty after the install.
constexpr const char* downloadedFile = "dynamicmd5UnzipVersion.bin";

// Seconds
constexpr float recordDelay = 1;
constexpr float endDelay = 2;
constexpr double rest = 60; // some ask for their pack in every frame

std::string writablePath()
{
    return CCFileUtils::shared()->getWritablePath();
}

// Named by pack alone, so there is one zip per pack; the downloaded record tells which version it
// holds.
std::string zipOf(const DynamicResource& job)
{
    return writablePath() + "tmpZR_" + job.name + ".zip";
}

std::string idOf(const DynamicResource& job)
{
    return job.name + " " + job.version + " " + job.md5;
}

std::string urlOf(const DynamicResource& job)
{
    // A version pack has its version in the name: "goods" at 1.0.3 asks for
    // "drVersion=goods1.0.3_android". For the others the digest is not part of it.
    const std::string url = PackDelivery::addressOf(
        "drVersion=" + job.name + (job.type == DynamicResource::byVersion ? job.version : "") +
        (job.perPlatform ? "_android" : ""));
    LOG_INFO("DynamicResource_package_url [%s]", url.c_str());
    return url;
}

PackDelivery::Order orderOf(const DynamicResource& job, const std::string& url = {})
{
    return {url, zipOf(job), job.md5, writablePath()};
}

void mirror(std::map<std::string, std::string>& pairs, const char* file, const std::string& name,
            const std::string& value)
{
    // The world map checks the skin of every city in sight.
    if (const auto known = pairs.find(name); known != pairs.end() && known->second == value)
        return;
    pairs[name] = value;
    std::string lines;
    for (const auto& [key, entry] : pairs)
        lines += key + "=" + entry + "\n";
    const std::string folder = DynamicResourceController::getDownloadPath();
    if (PackFile::createDirectory(folder))
        CCFileUtils::writeFile(folder + file, lines);
}
} // namespace

DynamicResourceController::DynamicResourceController()
{
    // Must come before the first mirror call, which rewrites a whole file from its map: with an
    // empty map, the entries of earlier runs would be lost.
    initMD5Map();
}

// Defined here because the unique_ptr needs the complete PackDelivery, which the header only
// declares.
DynamicResourceController::~DynamicResourceController() = default;

// The queue

bool DynamicResourceController::isQueued(const std::string& name) const
{
    return std::ranges::count(m_queue, name, &DynamicResource::name) > 0;
}

bool DynamicResourceController::isResting(const DynamicResource& job) const
{
    const auto known = m_restsUntil.find(idOf(job));
    return known != m_restsUntil.end() && Clock::running() < known->second;
}

bool DynamicResourceController::wasFetchedInVain(const DynamicResource& pack) const
{
    // An entry in m_restsUntil is not removed when the rest is over, so it also tells that the zip
    // has come once in this run. The version must be the announced one, as it is for version
    // packs.
    return m_restsUntil.contains(idOf(pack)) && !isUsable(pack);
}

void DynamicResourceController::queue(const DynamicResource& job)
{
    m_queue.push_back(job);
    popFromQueue();
}

void DynamicResourceController::popFromQueue()
{
    if (m_isDownloading || m_queue.empty())
        return;
    // Copied, not popped: isQueued must stay true for the running job until finishAndtryNext
    // removes it.
    m_current = m_queue.front();
    startDownload();
}

void DynamicResourceController::startDownload()
{
    m_isDownloading = true;
    // Too little space drops the job without a notice or a rest, so the next request queues it
    // again.
    if (!CCDevice::hasEnoughSpace(m_current.checkSize))
        return finishAndtryNext(0);
    m_delivery = std::make_unique<PackDelivery>(orderOf(m_current, urlOf(m_current)),
                                                [this](PackDelivery::Stage stage) { takeStage(stage); });
}

void DynamicResourceController::takeStage(int stage)
{
    Scheduler* scheduler = Scheduler::shared();
    switch (stage)
    {
    case PackDelivery::failed:
        // Delayed because finishAndtryNext destroys the delivery whose callback is running here.
        // The 2 seconds also outlast the 1 second of a pending saveDownloadVersion, which still
        // needs m_current.
        return scheduler->scheduleOnce(&DynamicResourceController::finishAndtryNext, this, endDelay);
    case PackDelivery::downloaded:
        m_restsUntil[idOf(m_current)] = Clock::running() + rest;
        return scheduler->scheduleOnce(&DynamicResourceController::saveDownloadVersion, this, recordDelay);
    default:
        // Waits as long as the download record does, so the two keep the order of their stages:
        // recordInstall has to clear that record after it was written.
        return scheduler->scheduleOnce(&DynamicResourceController::saveClientVersion, this, recordDelay);
    }
}

void DynamicResourceController::saveDownloadVersion(float)
{
    UserDefaults* saved = UserDefaults::shared();
    // If the game ends before the install, isReady finds this record in the next run and unpacks
    // the zip without a new download.
    saved->setText(downloadedKey(m_current.name), m_current.version);
    if (m_current.type != DynamicResource::byVersion)
        mirrorDownloaded(m_current.name, m_current.version);
    if (m_current.name == "hdccb")
        saved->setBool("DOWNLOAD_HD_CCB", true);
    else if (m_current.name == "hdres")
        saved->setBool("DOWNLOAD_HD_RES", true);
    saved->flush();
}

void DynamicResourceController::saveClientVersion(float)
{
    recordInstall(m_current);
    Scheduler::shared()->scheduleOnce(&DynamicResourceController::sendNotification, this, endDelay);
}

void DynamicResourceController::sendNotification(float)
{
    post(downloadFinish, m_current.name);
    finishAndtryNext(0);
}

void DynamicResourceController::finishAndtryNext(float)
{
    m_delivery.reset();
    m_isDownloading = false;
    m_current = {};
    if (m_queue.empty())
        return;
    m_queue.pop_front();
    popFromQueue();
}

// Installing

bool DynamicResourceController::installKeptZip(const DynamicResource& job)
{
    if (!CCDevice::hasEnoughSpace(job.checkSize))
    {
        LOG_WARN("Do not has enough space to unzip DynamicResource file!");
        // Keeps the caller from queueing a download that would need the same space. Zip and record
        // stay for a later try.
        return true;
    }
    if (!PackDelivery::unpack(orderOf(job)))
    {
        // The caller now queues a fresh download, which writes to this same path.
        std::remove(zipOf(job).c_str());
        return false;
    }
    recordInstall(job);
    post(downloadFinish, job.name);
    return true;
}

void DynamicResourceController::recordInstall(const DynamicResource& job)
{
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(installedKey(job.name), job.version);
    saved->setText(downloadedKey(job.name), "");
    if (job.type != DynamicResource::byVersion)
        mirrorStored(job.name);
    // "Common_305" has its bar at 6, so "305" is read and that sheet is marked current.
    const size_t bar = job.name.find('_');
    if (job.name.find("Common") != std::string::npos && bar != std::string::npos)
        saveCommonStatus(wholeOf(job.name.c_str() + bar + 1), true);
    // Saved before the zip goes: the other way round, a sudden end could leave a downloaded record
    // without its zip.
    saved->flush();
    std::remove(zipOf(job).c_str());
}

// The two files that mirror the stored digests

void DynamicResourceController::initMD5Map()
{
    readPairs(getDownloadPath() + installedFile, m_md5Map, false);
    readPairs(getDownloadPath() + downloadedFile, m_unzipMd5Map, true);
}

void DynamicResourceController::mirrorInstalled(const std::string& name, const std::string& value)
{
    mirror(m_md5Map, installedFile, name, value);
}

void DynamicResourceController::mirrorDownloaded(const std::string& name, const std::string& value)
{
    mirror(m_unzipMd5Map, downloadedFile, name, value);
}

void DynamicResourceController::mirrorStored(const std::string& name)
{
    mirrorInstalled(name, UserDefaults::shared()->getText(installedKey(name)));
    mirrorDownloaded(name, UserDefaults::shared()->getText(downloadedKey(name)));
}

/*
 * Brings the script pack up to the server's version and adds packs for single panels, one transfer
 * at a time. checkUpdate and updateNewResource choose the pack, fetch starts a PackDelivery, and
 * takeStage hears its progress and schedules the method that records the stage. A full pack ends
 * in saveClientVersion, a panel's pack in saveClientVersion1, and both go through endInstallation,
 * which makes the new scripts take effect. m_isDownloading stays set from the start until
 * endAttempt, and m_downloadKind has to be set before fetch because the later stages branch on it.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/PackDelivery.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Scheduler.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/script/ScriptEngine.h"

#include <algorithm>
#include <cstdio>
#include <lua.hpp>
#include <unistd.h>

// Fetching and installing the script pack, and the panels that come by themselves.

namespace
{
constexpr const char* clientKey = "lua_client_version";
constexpr const char* downloadedKey = "lua_downloaded_version";
constexpr const char* versionFile = "luaVersion.bin";
constexpr const char* filesKey = "files"; // the names of the scripts, without ".lua"

constexpr int panelPackSpace = 850;
// Seconds
constexpr float recordDelay = 1;
constexpr float showDelay = 2;
constexpr double rest = 60; // each installation makes open views ask for their pack again

// The md5 is part of the key, so a pack offered again with another md5 is not held back by the
// rest of the old one.
std::string idOf(const std::string& pack, const std::string& md5)
{
    return pack + " " + md5;
}

std::vector<std::string> linesOf(const std::string& path)
{
    const auto* files = CCFileUtils::shared();
    return files->isFileExist(path) ? CCCommonUtils::splitString(files->readFile(path), "\r\n")
                                    : std::vector<std::string>();
}

/** Entries of the same name are replaced, others stay. */
void addEntries(const std::vector<std::string>& lines, std::map<std::string, std::string>& entries)
{
    // A line "files=a,b" sets entries["files"] to "a,b". Only the first two pieces count, so a
    // value that itself contains "=" is cut there.
    for (size_t i = 1; i < lines.size(); ++i) // behind the file's version
    {
        const std::vector<std::string> pieces = CCCommonUtils::splitString(lines[i], "=");
        if (pieces.size() >= 2)
            entries[pieces[0]] = pieces[1];
    }
}

/** Modules that scripts have required are read anew, as the main script is. */
void forgetModules(const std::string& names)
{
    if (!ScriptEngine::isStarted())
        return;
    lua_State* state = ScriptEngine::shared()->getState();
    const int top = lua_gettop(state);
    // The list behind `package.loaded`, whatever the scripts have made of that.
    lua_getfield(state, LUA_REGISTRYINDEX, "_LOADED");
    for (const std::string& name : CCCommonUtils::splitString(names, ","))
    {
        // Key and nil lie above the table, which is therefore at -3. A nil value removes the
        // entry, so the next require runs the file again, and the raw set bypasses any metamethod
        // on the table.
        lua_pushstring(state, name.c_str());
        lua_pushnil(state);
        lua_rawset(state, -3);
    }
    lua_settop(state, top);
}
} // namespace

std::string LuaController::getZipPath() const
{
    // Full packs and panel packs share this one file, which is why a second transfer must not
    // start while one is under way.
    return m_writablePath + "luaTmp.zip";
}

// The installed version's file

bool LuaController::initMD5Info()
{
    if (!m_versionInfo.empty())
        return true;
    if (!hasScriptFile(versionFile))
        return false;
    addEntries(linesOf(getLuaPath() + "/" + versionFile), m_versionInfo);
    return true;
}

bool LuaController::checkLuaFiles() const
{
    const auto names = m_versionInfo.find(filesKey);
    return names != m_versionInfo.end() &&
           std::ranges::all_of(CCCommonUtils::splitString(names->second, ","),
                               [this](const std::string& name) { return hasScriptFile(name + ".lua"); });
}

int LuaController::getVersionData(const std::string& path)
{
    if (!CCFileUtils::shared()->isFileExist(path))
        return 0;
    return wholeOf(CCFileUtils::shared()->readFile(path));
}

void LuaController::writeVersionFile(const std::string& fileVersion) const
{
    std::string lines = fileVersion + "\n";
    for (const auto& [key, value] : m_versionInfo)
        lines += key + "=" + value + "\n";
    CCFileUtils::writeFile(getLuaPath() + "/" + versionFile, lines);
}

// Fetching

bool LuaController::checkUpdate()
{
    // m_targetVersion must not change during a transfer, because saveDownloadVersion and
    // saveClientVersion record it as the version that arrived.
    if (m_isDownloading)
        return false;
    LOG_INFO("lua___checkUpdate_____start");
    m_targetVersion = m_serverVersion;
    if (m_clientVersion == m_targetVersion)
    {
        LOG_INFO("lua___checkUpdate_____cV[%s],sV[%s]__isEqual", m_clientVersion.c_str(),
                 m_targetVersion.c_str());
        return false;
    }
    if (m_downloadedVersion == m_targetVersion)
    {
        LOG_INFO("lua___checkUpdate_____dV[%s],sV[%s]__isEqual", m_downloadedVersion.c_str(),
                 m_targetVersion.c_str());
        if (!CCDevice::hasEnoughSpace(m_unzipSpace))
        {
            LOG_WARN("do not has enough space to unzip lua file!");
            return false;
        }
        // False here means that nothing is being fetched; the installation itself goes on and ends
        // a second later in saveClientVersion.
        if (installKeptZip())
            return false;
        LOG_WARN("lua___checkUpdate_____zipFIle_error");
        // A zip that cannot be unpacked is dropped, and the pack is fetched afresh below.
        std::remove(getZipPath().c_str());
    }
    m_downloadKind = fullPack;
    startDownload();
    return true;
}

void LuaController::resetVersionAndUpdate()
{
    // What a new pack has stays in use, though it may lack something for one event.
    if (m_isDownloading || isResting(m_serverVersion, m_packCode))
        return;
    // With both versions empty, checkUpdate neither finds the client up to date nor turns to a
    // kept zip, as long as the server's version is not empty.
    m_downloadedVersion.clear();
    m_clientVersion.clear();
    checkUpdate();
}

bool LuaController::installKeptZip()
{
    if (!PackDelivery::unpack({"", getZipPath(), m_packCode, m_writablePath}))
        return false;
    // Sets what fetch would have set, since takeStage picks the recording method by m_downloadKind
    // and endInstallation starts the rest for m_fetchedPack.
    m_fetchedPack = idOf(m_serverVersion, m_packCode);
    m_downloadKind = fullPack;
    m_isDownloading = true;
    takeStage(PackDelivery::unpacked);
    return true;
}

void LuaController::startDownload()
{
    // The zip and its unpacked content lie on the disk together until endInstallation removes the
    // zip, so there must be room for both.
    if (m_isDownloading || !CCDevice::hasEnoughSpace(m_downloadSpace + m_unzipSpace))
        return;
    fetch(m_serverVersion, m_packCode);
}

void LuaController::updateNewResource()
{
    if (m_isDownloading || m_panelName.empty())
        return;
    m_downloadKind = panelPack;
    if (CCDevice::hasEnoughSpace(panelPackSpace))
        fetch(m_panelName, m_panelCode);
}

bool LuaController::isResting(const std::string& pack, const std::string& md5) const
{
    const auto known = m_restsUntil.find(idOf(pack, md5));
    // A pack that arrived at running time 100 rests until 160: at 159 it is refused, at 160
    // allowed. A pack without an entry does not rest.
    return known != m_restsUntil.end() && Clock::running() < known->second;
}

void LuaController::fetch(const std::string& pack, const std::string& md5)
{
    if (isResting(pack, md5))
        return;
    m_fetchedPack = idOf(pack, md5);

    const std::string url = PackDelivery::addressOf("luaVersion=" + pack);
    if (m_downloadKind == fullPack)
    {
        LOG_INFO("lua_package_url [%s]", url.c_str());
        LOG_INFO("lua___download_start");
    }
    else
    {
        LOG_INFO("lua_package_pack_url [%s]", url.c_str());
        LOG_INFO("lua____pack_download_start");
    }
    m_isDownloading = true;
    m_delivery = std::make_unique<PackDelivery>(PackDelivery::Order{url, getZipPath(), md5, m_writablePath},
                                                [this](PackDelivery::Stage stage) { takeStage(stage); });
}

void LuaController::takeStage(int stage)
{
    const bool isFull = m_downloadKind == fullPack;
    switch (stage)
    {
    case PackDelivery::downloaded:
        // The rest begins once a pack has arrived, so a transfer that failed before that can be
        // tried again at once, while a pack that arrived but could not be unpacked is not fetched
        // again until the rest is over.
        m_restsUntil[m_fetchedPack] = Clock::running() + rest;
        // A panel's pack is not recorded, because checkUpdate compares m_downloadedVersion with
        // the server's version of the full pack.
        if (isFull)
            Scheduler::shared()->scheduleOnce(&LuaController::saveDownloadVersion, this, recordDelay);
        break;
    case PackDelivery::unpacked:
        Scheduler::shared()->scheduleOnce(isFull ? &LuaController::saveClientVersion
                                                 : &LuaController::saveClientVersion1,
                                          this, recordDelay);
        break;
    default:
        endAttempt();
    }
}

void LuaController::endAttempt()
{
    m_delivery.reset();
    m_isDownloading = false;
    m_downloadKind = nothing;
}

void LuaController::saveDownloadVersion(float)
{
    m_downloadedVersion = m_targetVersion;
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(downloadedKey, m_downloadedVersion);
    saved->flush();
    LOG_INFO("lua___download_____end:%s,%s", m_downloadedVersion.c_str(),
             saved->getText(downloadedKey).c_str());
}

// Installing

void LuaController::saveClientVersion(float)
{
    // Panels that came by themselves stay known.
    const std::vector<std::string> lines = linesOf(getLuaPath() + "/" + versionFile);
    if (!lines.empty())
    {
        // The pack's entries replace those in memory, and entries that only memory has are written
        // back. With files=a and shop=x in memory, a new file of "7" and "files=a,b" becomes 7,
        // files=a,b, shop=x.
        addEntries(lines, m_versionInfo);
        writeVersionFile(lines[0]);
    }
    m_clientVersion = m_targetVersion;
    // endInstallation deletes the zip, so no version may count as kept on the disk any longer.
    m_downloadedVersion.clear();
    UserDefaults* saved = UserDefaults::shared();
    saved->setText(clientKey, m_clientVersion);
    saved->setText(downloadedKey, "");
    saved->flush();
    LOG_INFO("lua___unzip_____end:%s,%s", m_clientVersion.c_str(), saved->getText(clientKey).c_str());
    endInstallation();
}

void LuaController::saveClientVersion1(float)
{
    const std::string newFile = getLuaPath() + "/pack/version.bin";
    const int newVersion = getVersionData(newFile);
    const int oldVersion = getVersionData(getLuaPath() + "/" + versionFile);
    m_versionInfo[m_panelName] = m_panelCode;
    // Old 5 and new 7 move the scripts and write 7. A pack without version.bin counts as 0, moves
    // nothing and leaves 5.
    const bool bringsScripts = newVersion > oldVersion;
    if (bringsScripts)
        replaceNewLuaFile();
    // Has to go before rmdir, which removes only an empty directory.
    std::remove(newFile.c_str());
    if (bringsScripts)
        rmdir((getLuaPath() + "/pack").c_str());
    writeVersionFile(std::to_string(std::max(newVersion, oldVersion)));
    LOG_INFO("lua___unzip_____end");
    endInstallation();
}

void LuaController::replaceNewLuaFile()
{
    // The pack may hold just some of the listed scripts; the others stay as installed. A script
    // outside the list is not moved.
    for (const std::string& name : CCCommonUtils::splitString(m_versionInfo[filesKey], ","))
    {
        const std::string script = name + ".lua";
        if (hasScriptFile("pack/" + script))
            std::rename((getLuaPath() + "/pack/" + script).c_str(), (getLuaPath() + "/" + script).c_str());
    }
}

void LuaController::endInstallation()
{
    std::remove(getZipPath().c_str());
    forgetModules(m_versionInfo[filesKey]);
    Scheduler::shared()->scheduleOnce(&LuaController::changeUI, this, showDelay);
    // Replaces the rest set on arrival, so the time counts from the installation: arrived at 100
    // and installed at 103 gives 163, not 160.
    m_restsUntil[m_fetchedPack] = Clock::running() + rest; // should the pack lack what was missing
    // Comes last, as it allows the next transfer, which would write to the same zip.
    endAttempt();
}

void LuaController::changeUI(float)
{
    post(GoldExchangeController::exchangeChange);
    setTranslateMark();
}

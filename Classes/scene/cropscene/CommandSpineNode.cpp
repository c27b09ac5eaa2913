/*
 * Finds the files of a skeleton and its atlas, first among the downloads and then in the app, and
 * shows the figure in an endless loop.
 */
#include "scene/cropscene/CommandSpineNode.h"

#include "Ext/QJSkeletonAnimation.h"
#include "controller/DynamicResourceController.h"
#include "engine/files/CCFileUtils.h"

CommandSpineNode* CommandSpineNode::create(const std::string& skeletonName, const std::string& atlasName)
{
    return createWith<CommandSpineNode>(&CommandSpineNode::initWithFiles, skeletonName, atlasName);
}

bool CommandSpineNode::initWithFiles(const std::string& skeletonName, const std::string& atlasName)
{
    const std::string skeleton = getJsonFilePath(skeletonName);
    const std::string atlas = getAtlasFilePath(atlasName);
    const auto* files = CCFileUtils::shared();
    // Even the shipped path may not exist, so both are tested before a figure is built from them.
    if (!files->isFileExist(skeleton) || !files->isFileExist(atlas))
        return false;
    auto* figure = new QJSkeletonAnimation(skeleton, atlas, 1);
    figure->setVisibleStop(false);
    figure->setAnimation(0, "animation", true);
    addChild(figure);
    // The node holds the figure as its child; this gives up the reference from `new`.
    figure->release();
    return true;
}

// Each name is looked up on its own, so a downloaded skeleton can be paired with a shipped atlas.
static std::string downloadedOr(const std::string& name, const std::string& shipped)
{
    const auto* files = CCFileUtils::shared();
    const std::string downloaded = DynamicResourceController::getDownloadPath() + name;
    return files->isFileExist(downloaded) ? downloaded : shipped;
}

std::string CommandSpineNode::getJsonFilePath(const std::string& skeletonName)
{
    return downloadedOr(skeletonName, "Spine/Imperial/" + skeletonName);
}

std::string CommandSpineNode::getAtlasFilePath(const std::string& atlasName)
{
    return downloadedOr(atlasName, "Imperial/" + atlasName);
}

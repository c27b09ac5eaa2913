/*
 * Chooses between downloaded and packaged files and plays a monster's animation for its state. The
 * presence of the downloaded atlas decides for both paths, so skeleton and atlas come from the
 * same source. setSpineState asks for the paths afresh at each call.
 */
#include "Ext/QJFieldMonsterNode.h"

#include "engine/files/CCFileUtils.h"

static std::string downloadedAtlas()
{
    return QJSkeletonNode::getDownloadPath("World_3.atlas");
}

QJFieldMonsterNode* QJFieldMonsterNode::create()
{
    return createWith<QJFieldMonsterNode>(&QJFieldMonsterNode::init);
}

std::string QJFieldMonsterNode::getJsonPath(const std::string& name)
{
    // Looks for the atlas, not the json: with the atlas there but this json missing, the path
    // still points to the download and isSkeExit says no.
    return CCFileUtils::shared()->isFileExist(downloadedAtlas()) ? getDownloadPath(name + ".json")
                                                                 : "Spine/World/" + name + ".json";
}

std::string QJFieldMonsterNode::getAtlasPath()
{
    return CCFileUtils::shared()->isFileExist(downloadedAtlas()) ? downloadedAtlas() : "World/World_3.atlas";
}

bool QJFieldMonsterNode::isSkeExit(const std::string& name)
{
    return CCFileUtils::shared()->isFileExist(getJsonPath(name));
}

bool QJFieldMonsterNode::isSkeTextureExit()
{
    return CCFileUtils::shared()->isFileExist(getAtlasPath());
}

QJSkeletonAnimation* QJFieldMonsterNode::setSpineState(const std::string& name, int state, int /*direction*/,
                                                       bool loop, CallAction* callback, int loopCount)
{
    // Any other state keeps the animation name of the call before.
    switch (state)
    {
    case SpineState::attack:
        m_animationName = "gj";
        break;
    case SpineState::death:
        m_animationName = "sw";
        break;
    case SpineState::idle:
        m_animationName = "dj";
        break;
    }
    if (findAnimation(getJsonPath(name), getAtlasPath()))
        play(m_animationName, loop, 1, callback, loopCount);
    return m_animation;
}

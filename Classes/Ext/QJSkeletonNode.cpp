/*
 * Plays the animations of a character and runs a callback when a given loop has ended. A subclass
 * first calls findAnimation, which makes the skeleton or resets it, and then play, which relies on
 * it being there. play sets the speed and registers animationStateEvent, which compares the number
 * of each finished loop with the one awaited.
 */
#include "Ext/QJSkeletonNode.h"

#include "controller/DynamicResourceController.h"
#include "engine/files/CCFileUtils.h"

void QJSkeletonNode::cleanup()
{
    // A loop that still ends after the cleanup finds no callback and runs nothing.
    m_callback = nullptr;
    Node::cleanup();
}

float QJSkeletonNode::getloopOneTime() const
{
    const TrackEntry* entry = m_animation ? m_animation->getCurrent(0) : nullptr;
    return entry ? entry->getEndTime() : 1.5f;
}

std::string QJSkeletonNode::getDownloadPath(const std::string& file)
{
    return DynamicResourceController::getDownloadPath() + file;
}

QJSkeletonAnimation* QJSkeletonNode::findAnimation(const std::string& jsonFile, const std::string& atlasFile)
{
    if (m_animation)
    {
        m_animation->setToSetupPose();
        return m_animation;
    }
    const CCFileUtils* files = CCFileUtils::shared();
    if (jsonFile.empty() || atlasFile.empty() || !files->isFileExist(jsonFile) ||
        !files->isFileExist(atlasFile))
        return nullptr;
    m_animation = new QJSkeletonAnimation(jsonFile, atlasFile, 1);
    m_animation->release();
    addChild(m_animation);
    return m_animation;
}

void QJSkeletonNode::play(const std::string& animation, bool loop, float loopSeconds, CallAction* callback,
                          int loopCount)
{
    m_loopCount = loopCount;
    const TrackEntry* entry = m_animation->setAnimation(0, animation, loop);
    if (!entry)
        return;
    // An animation of 2 seconds with loopSeconds 1 gets time scale 2, so one loop lasts 1 second.
    m_animation->setTimeScale(entry->getEndTime() / loopSeconds);
    if (!callback)
        return;
    m_callback = callback;
    m_animation->setCompletionListener(this, &QJSkeletonNode::animationStateEvent);
}

void QJSkeletonNode::animationStateEvent(int track, int loopCount)
{
    if (!m_callback || !m_animation || !m_animation->getCurrent(track) || loopCount != m_loopCount)
        return;
    // It may set a new one.
    const CCSafeObject<CallAction> callback = m_callback;
    // Cleared before the run, not after it, or a callback that is set during the run would be
    // lost. The local reference keeps the old one alive meanwhile.
    if (!keepsCallback())
        m_callback = nullptr;
    callback->execute();
}

std::string SpineDirection::suffix(int direction)
{
    // Mirrored ways share a name: 3 has that of 1, 4 that of 0, and 5 that of 7.
    static constexpr const char* names[] = {"W", "SW", "S", "SW", "W", "NW", "N", "NW"};
    return direction >= 0 && direction < 8 ? names[direction] : "";
}

int SpineDirection::exchange(int direction)
{
    // The mirrored pairs meet here too: 5 and 7 both give 2.
    static constexpr int ways[] = {1, 0, 4, 0, 1, 2, 3, 2};
    return direction >= 0 && direction < 8 ? ways[direction] : 0;
}

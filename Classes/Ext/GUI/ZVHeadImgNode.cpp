/*
 * Loads a picture by its address through the image cache and puts it either into a given sprite
 * or, as a new child, under a given parent. Each node follows one request at a time: begin cancels
 * the former one, load asks the cache, onLoaded turns the file into a sprite and place shows it. A
 * set m_sprite decides for the first way, so the parent variant clears it.
 */
#include "Ext/GUI/ZVHeadImgNode.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/ScalarIn.h"
#include "Ext/ZVUrlImageCache.h"
#include "controller/UploadImageController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"
#include "model/PlayerInfo.h"

#include <filesystem>

ZVHeadImgNode* ZVHeadImgNode::create()
{
    return createWith<ZVHeadImgNode>(&Node::init);
}

void ZVHeadImgNode::initHeadImgUrl2(Node* parent, const std::string& url, float scale, float maxSize,
                                    bool removeOld, const Point& position)
{
    if (!parent || !begin(url))
        return;
    m_parent = parent;
    // The flag is needed beside the weak pointer, which is null both when there was no child and
    // when the child has gone since.
    m_hasForerunner = parent->getChildrenCount() > 0;
    m_forerunner = m_hasForerunner ? parent->getChildren().back() : nullptr;
    m_sprite = nullptr;
    m_scale = scale;
    m_maxSize = maxSize;
    m_removeOld = removeOld;
    m_position = position;
    load();
}

void ZVHeadImgNode::initHeadImgUrl(Sprite* sprite, const std::string& url, float scale)
{
    if (!begin(url))
        return;
    m_sprite = sprite;
    m_scale = scale;
    load();
}

void ZVHeadImgNode::initHeadImgUrl(Sprite* sprite, PlayerInfo* player, float /*scale*/)
{
    if (player->isUseCustomPic())
        initHeadImgUrl(sprite, player->getCustomPicUrl(), sprite->getScale());
    else
        sprite->setDisplayFrame(CCLoadSprite::loadResource(player->getPic()));
}

void ZVHeadImgNode::initHeadImg(Sprite* sprite, float scale)
{
    // Otherwise a picture still on its way would later replace the default one.
    cancel();
    sprite->setScale(scale);
    sprite->setDisplayFrame(CCLoadSprite::loadResource("no_iconFlag.png"));
}

/** False when there is nothing to load; what was asked for before goes on then. */
bool ZVHeadImgNode::begin(const std::string& url)
{
    if (url.empty() || !UploadImageController::shared()->getUploadImageFlag())
        return false;
    cancel();
    m_url = url;
    m_retries = 0;
    return true;
}

void ZVHeadImgNode::cancel()
{
    if (!m_url.empty())
        ZVUrlImageCache::shared()->cancelImageLoad(m_url, this);
    m_url.clear();
}

void ZVHeadImgNode::load()
{
    ZVUrlImageCache::shared()->loadImageAsync(m_url, ObjectCallback::create(this, &ZVHeadImgNode::onLoaded));
}

void ZVHeadImgNode::onLoaded(RefObject* path)
{
    constexpr int mostRetries = 6;
    const std::string file = textIn(path);
    if (file.empty())
        return;
    if (Sprite* picture = Sprite::create(file))
    {
        // Marks the request as done, so a later cancel has nothing to call off.
        m_url.clear();
        place(picture);
        return;
    }
    std::error_code error;
    // A file that can't be shown is deleted before the next try, so that it isn't read again. Six
    // reloads are allowed, seven tries in all; when nothing could be deleted, there is no retry.
    if (std::filesystem::remove(file, error) && m_retries++ < mostRetries)
        load();
}

void ZVHeadImgNode::place(Sprite* picture)
{
    if (m_sprite)
    {
        constexpr float usualWidth = 90;
        m_sprite->setDisplayFrame(picture->displayFrame());
        // A picture 180 wide at scale 1 gets 90 / 180 = 0.5 and so appears 90 wide.
        m_sprite->setScale(usualWidth / picture->getContentSize().width * m_scale);
        return;
    }
    // Must come before removeAllChildren, which would take the forerunner away itself.
    if (m_hasForerunner && (!m_forerunner || m_forerunner->getParent() != m_parent))
        return;
    if (m_removeOld)
        m_parent->removeAllChildren();
    m_parent->addChild(picture);
    if (m_maxSize > 0)
        CCCommonUtils::setSpriteMaxSize(picture, static_cast<int>(m_maxSize), true);
    else
        picture->setScale(m_scale);
    picture->setPosition(m_position);
}

#pragma once

#include "kit/OnMap.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelBatch.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"

/** Looks at what the map has drawn on its tiles. */
class DrawnTiles : public OnMap
{
protected:
    using Texts = std::vector<std::string>;

    /** Those of a class that the tile still shows. */
    template <class T>
    static std::vector<T*> nodesOn(const Point& place)
    {
        std::vector<T*> found;
        for (Node* node : map()->m_underNodes[at(place)])
            if (auto* typed = dynamic_cast<T*>(node); typed && node->getParent())
                found.push_back(typed);
        return found;
    }
    static bool isPicture(const Node* node, const std::string& frame)
    {
        const auto* sprite = dynamic_cast<const Sprite*>(node);
        EXPECT_TRUE(CCLoadSprite::getSF(frame)) << frame;
        return sprite && sprite->isFrameDisplayed(CCLoadSprite::loadResource(frame));
    }
    /** Null when it doesn't. */
    static Sprite* shows(const Point& place, const std::string& frame)
    {
        for (Sprite* sprite : nodesOn<Sprite>(place))
            if (isPicture(sprite, frame))
                return sprite;
        return nullptr;
    }
    /** Numbers first, then names. */
    static Texts textsOn(const Point& place)
    {
        Texts texts;
        for (CCLabelBatch* number : nodesOn<CCLabelBatch>(place))
            texts.emplace_back(number->getString());
        for (CCLabelQJTTF* name : nodesOn<CCLabelQJTTF>(place))
            texts.emplace_back(name->getString());
        return texts;
    }
    static Point offsetOf(const Node* node, const Point& place)
    {
        return node->getPosition() - map()->viewPointOf(at(place));
    }
    /** As the server writes the time that many seconds from now. */
    long long secondsIn(int seconds) const
    {
        return static_cast<long long>(world->getTime() / 1000) + seconds;
    }
    static PlayerInfo& me() { return GlobalData::shared()->playerInfo; }
};

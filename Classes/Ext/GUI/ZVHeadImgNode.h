#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/WeakNode.h"
#include "engine/node/Node.h"

#include <string>

class PlayerInfo;
class Sprite;

/**
 * Fetches a player's own picture and shows it when it arrives; until then, and when it never does, the view
 * keeps what it shows. It need not be on stage: what waits for the picture keeps it alive.
 */
class ZVHeadImgNode : public Node
{
public:
    static ZVHeadImgNode* create();

    /**
     * Adds the picture to the parent: with a size above 0 as large as that, else scaled. Not when what the
     * parent showed last is gone by then: its view shows somebody else there.
     */
    void initHeadImgUrl2(Node* parent, const std::string& url, float scale, float maxSize, bool removeOld,
                         const Point& position = {});
    /** Shows it in the sprite, 90 units wide times the scale. */
    void initHeadImgUrl(Sprite* sprite, const std::string& url, float scale);
    /** The player's own picture, or the portrait that he chose. */
    void initHeadImgUrl(Sprite* sprite, PlayerInfo* player, float scale);
    /** The picture of nobody. */
    void initHeadImg(Sprite* sprite, float scale);

private:
    bool begin(const std::string& url);
    void cancel();
    void load();
    void onLoaded(RefObject* path);
    void place(Sprite* picture);

    std::string m_url; // being loaded; else ""
    CCSafeObject<Sprite> m_sprite;
    CCSafeObject<Node> m_parent;
    bool m_hasForerunner = false;
    WeakNode m_forerunner; // what the parent showed last when the picture was asked for
    float m_scale = 0;
    float m_maxSize = 0;
    Point m_position;
    int m_retries = 0;
    bool m_removeOld = false;
};

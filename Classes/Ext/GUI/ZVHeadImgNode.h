#pragma once

#include "engine/node/Node.h"

#include <string>

class PlayerInfo;
class Sprite;

/** Loads a player's own picture and shows it when it arrives. */
class ZVHeadImgNode : public Node
{
public:
    static ZVHeadImgNode* create();
    void initHeadImgUrl2(Node* parent, const std::string& url, float scale, float maxSize, bool removeOld,
                         const Point& position = {});
    void initHeadImgUrl(Sprite* sprite, const std::string& url, float scale);
    void initHeadImgUrl(Sprite* sprite, PlayerInfo* player, float scale);
    void initHeadImg(Sprite* sprite, float scale);
};

#pragma once

#include "scene/world/NewBaseTileInfo.h"

#include <string>

class MarchInfo;

/** The ring of a march that the camera follows: whose it is, where it goes, and what can be done with it. */
class TroopInfoPanel : public NewBaseTileInfo
{
public:
    /** Null when the march is not known, or its time is over. */
    static TroopInfoPanel* create(const std::string& marchUuid);
    /** The camera stops following. */
    void closeThis() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/) override { closeThis(); }

private:
    explicit TroopInfoPanel(std::string marchUuid);
    bool init() override;
    void arrangePlate();
    void offerForOwn(const MarchInfo& march);
    void offerForOthers(const MarchInfo& march);
    void timeCount(float seconds);

    void clickSpeedUp(RefObject* sender, unsigned event);
    void onMarchInfoClick(RefObject* sender, unsigned event);
    void onCallBackClick(RefObject* sender, unsigned event);

    std::string m_uuid;
};

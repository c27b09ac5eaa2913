#pragma once

#include "scene/cropscene/Ship.h"

/** Lies in the port while the player has something to collect from the alliance. */
class AllianceShip : public Ship
{
public:
    static constexpr int buildId = 9990020; // as the tutorial knows it

    static AllianceShip* create(ShipDir dir);
    bool init(ShipDir dir) override;

    /** Comes or leaves. */
    void updateShipState(RefObject* unused = nullptr);
    /** Null while there is nothing to tap. */
    Node* getGuideNode();
    void onClickRecBtn(RefObject* sender, unsigned event);

private:
    void moveDoneCallback();
    void playShakeState();
    void hideShip() { setVisible(false); }

    CCSafeObject<Node> m_guideNode; // holds the button
    bool m_isDocked = false;        // it was sent in
};

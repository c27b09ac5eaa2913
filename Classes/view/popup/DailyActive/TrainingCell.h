#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/input/TouchDelegate.h"

class Sprite;

/**
 * A cell of the trial's board. It tells the board of touches and hears from it which cells make up the chain;
 * the chain itself is the board's.
 */
class TrainingCell : public CCAniNode, public TouchDelegate
{
public:
    // To the board, with the cell's number
    static constexpr const char* touchBegan = "msg.cell.touched.began";
    static constexpr const char* touchMoved = "msg.cell.touched.moved"; // {"pTouch", "m_idx"}
    static constexpr const char* touchEnded = "msg.cell.touched.ended";
    static constexpr const char* boom = "msg.cell.boom"; // its place in the chain, from 1

    // From the board
    static constexpr const char* startLining = "msg.training.cell.start.lining"; // the first cell's kind
    static constexpr const char* added = "msg.training.cell.added";              // {"idx", "pos"}
    static constexpr const char* removed = "msg.training.cell.removed";          // the cell's number
    static constexpr const char* allRemoved = "msg.training.cell.all.removed";
    static constexpr const char* startUseBuf = "msg.start.use.buf";
    static constexpr const char* cancelUseBuf = "msg.cancel.use.buf";
    static constexpr const char* startAtk = "msg.start.atk"; // the chain's length

    enum Kind
    {
        normal = 0,
        lightning = 1,
        fire = 2
    };

    /** Of the cell with this number, from 1; a cell that the server has not told is a normal one. */
    static int kindOf(int id);

    static TrainingCell* create(int id);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int id);
    bool isHit(Touch* touch) const;
    void refreshSpr();
    void setCellState();

    void showParByType();
    void showSpePar();
    void showBoomPar();
    void showGlow();
    void removeParticle();

    void onGetMsgStartLining(RefObject* kind);
    void onGetMsgAdded(RefObject* place);
    void onGetMsgRemoved(RefObject* id);
    void onGetMsgAllRemoved(RefObject* object);
    void onGetMsgStartUseBuf(RefObject* object);
    void onGetMsgCancelUseBuf(RefObject* object);
    void onGetMsgStartAtk(RefObject* length);

    int m_idx = 0;
    bool m_canTouch = true;
    bool m_isUseBuf = false;
    int m_linkPos = 0; // in the chain, from 1; 0 outside
    CCSafeObject<Sprite> m_frameSpr;
    CCSafeObject<Node> m_iconLayer;
    CCSafeObject<Node> m_particleLayer;
    CCSafeObject<Node> m_hitNode;
};

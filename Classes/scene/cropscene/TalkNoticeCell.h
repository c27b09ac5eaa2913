#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <string>
#include <vector>

class CCLabelQJ;
class NineSprite;
class Touch;

/** A bubble in which the city's people talk. It follows whoever a notice names. */
class TalkNoticeCell : public CCAniNode, public LayoutOwner
{
public:
    enum Kind
    {
        citizen = 0,
        crossServerWar = 1,
        merchant = 2
    };

    /** Null for another kind. */
    static TalkNoticeCell* create(int kind);
    virtual bool initTalkNoticeCell(int kind);
    /** Taps, which the city hands on: the bubble only keeps them from what lies below. */
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* /*touch*/) {}
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void onShow(RefObject* speaker);
    void onHide(float unused);
    void onRemove(RefObject* speaker);
    void onEnterFrame(float unused);
    std::string nextLine() const;
    void say(const std::string& line);

    Bound<NineSprite> m_bg9Spr;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<Node> m_touchNode;
    int m_kind = citizen;
    std::vector<const char*> m_lines; // text ids
    size_t m_next = 0;
    int m_blinks = 0;
    CCSafeObject<Node> m_target;
};

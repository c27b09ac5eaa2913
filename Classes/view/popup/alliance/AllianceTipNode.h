#pragma once

#include "Ext/Bindings.h"
#include "Ext/BoundLabel.h"
#include "Ext/CCAniNode.h"
#include "Ext/GUI/ZVHeadImgNode.h"

#include <string>

class CCLabelQJ;

/** Somebody who speaks to the player from the head-up display, with one button. */
class AllianceTipNode : public CCAniNode, public LayoutOwner
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    void load();
    void showPicture(const std::string& name, int size);
    void showPortrait(const std::string& address, int size);
    virtual void onJoinBtnClick(RefObject* sender, unsigned event) = 0;
    virtual void onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/) {}
    /** Whose portrait a news of it shows. */
    virtual std::string speaker() const = 0;

    Bound<Node> m_iconNode;
    BoundLabel m_nameLabel;
    Bound<CCLabelQJ> m_infoLabel;
    BoundLabel m_allianceLabel;
    Bound<CCLabelQJ> m_talkBtnTileLabel;

private:
    void updateHead(RefObject* portrait);

    CCSafeObject<ZVHeadImgNode> m_head;
};

#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/ToolInfo.h"

#include <string>

class CCLabelQJ;
class Sprite;
struct TrainDragonInfo;

/** An item that the player can feed to his dragon. A tap tells the popup, which sends it. */
class DragonToolsCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with the item's place in the list, boxed. */
    static constexpr const char* isFed = "createParticle";

    /** Its place in the list of the training controller, the dragon, and a `TrainDragonController::Feed`. */
    static DragonToolsCell* create(int index, const std::string& dragonUuid, int feedType);
    void setData(int index, const std::string& dragonUuid, int feedType);
    /** What the tutorial points at. */
    Node* getTouchNode() const;
    Node* getPicNode() const { return m_picNode; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    using TableViewCell::init;
    virtual bool init(int index, const std::string& dragonUuid, int feedType);
    void updateInfo();
    void feedExperience(const TrainDragonInfo& dragon);
    void sureToUseCallback();

    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_picNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Sprite> m_picBG;
    Bound<Node> m_effectNode;

    int m_index = 0;
    std::string m_dragonUuid;
    int m_feedType = 0;
    ToolInfo m_toolInfo;
    int m_lastTouchTime = 0; // in world seconds
};

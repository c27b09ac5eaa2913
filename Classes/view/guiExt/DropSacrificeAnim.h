#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

/**
 * What a prayer brings: pictures of the resource fall in a pattern that tells by how much it was multiplied,
 * and fly to the resource's icon in the head-up display. It removes itself.
 */
class DropSacrificeAnim : public CCAniNode, public LayoutOwner
{
public:
    /** 0 wood, 1 stone, 2 iron, 3 food, 4 silver; times 1, 2, 5 or 10 */
    static DropSacrificeAnim* create(int type, int multiplier);
    bool initDropRdCCB(int type, int multiplier);

    void onPlayMusic(float seconds);
    void onPlayEnd();
    void onPlayFlyEnd();
    void onDelete(float seconds);

    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    /** One set of places serves all patterns: of those of x10, the smaller ones use a part. */
    bool isPartOfPattern(std::string_view name) const;
    Node* findIcon() const;

    CCSafeObject<ValueArray> m_sprites;
    CCSafeObject<ValueArray> m_dropNodes;
    CCSafeObject<Node> m_showNodes[4];
    std::string m_soundName;
    int m_type = 0;
    int m_multiplier = 0;
};

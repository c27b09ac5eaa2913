#pragma once

#include "view/popup/buildings/BuildChoiceView.h"

class Sprite;

/** The buildings that a slot of the city may hold. A quest of the first minutes leads to one of them. */
class BuildListView : public BuildChoiceView
{
public:
    static BuildListView* create(int pos);
    void refeash(int index) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(int pos) override;

    std::string typesFor(int pos) const override;
    int getAllowed(int type) const override;
    int getBuilt(int type) const override;
    bool hasBuilding(int type, int level) const override;
    void moveCamera() override;
    void preview(int type) override;
    PopupBaseView* createStart(int type) override;

    // The quest of the moment may want a certain building.
    struct Guided;
    const Guided* guided() const;
    void followGuide();
    void showHand();
    void guideReached() override;
    void onInitEnd(float seconds) override;
    bool mayStart() const override;
    void AnimationCallbackEnd() {}

    Bound<Node> m_handParNode;
    Bound<Sprite> m_handBg;
    Bound<Node> m_npcNode;
    Bound<CCLabelQJ> m_contentText;
    Bound<CCLabelQJ> m_nameText;

    int m_guideIndex = -1;    // of the type that the hand points at
    std::string m_guideState; // "init", then the guiding quest or ""
};

#pragma once

#include "Ext/Bindings.h"
#include "Ext/ParticleBatches.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <map>
#include <set>
#include <vector>

class Button;
class CCLabelQJ;
class Layer;
class NineSprite;
class Sprite;

/**
 * Combines four pieces of a material into one of the next quality. Materials are items, or pieces of
 * equipment that are good for nothing else. The qualities of a material have consecutive ids.
 */
class MateCreateView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr int needed = 4;
    static constexpr int ofPieces = 1; // the mode; any other is for items

    /** The counts change nothing. */
    static MateCreateView* create(int itemId, int mode, int count, int nextCount);
    ~MateCreateView() override;
    void setData(int itemId, int count, int nextCount);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int mostColours = 6;

    struct Material
    {
        int id;
        int colour;
        int owned;
    };
    bool init(int itemId, int mode, int count, int nextCount);
    void stretch();
    void setPrcNodeTag();

    // What it shows
    Material getMaterial(int itemId) const;
    void countPieces();
    void findChain();
    bool isChainShown() const { return !m_chain.empty() && m_chain.size() <= mostColours; }
    void showChain();
    void showSlots();
    void showResult();
    void showButton();
    static Color3B getColor(int colour);

    // Combining
    bool canCombine() const;
    int countFree() const;
    void onClickCrtBtn(RefObject* sender, unsigned event);
    void startMateCrt(RefObject* itemId);
    void refreashData(RefObject* object);
    void onDataRenewed(RefObject* object);
    void gotoWorkShop(float seconds);

    // Effects; each takes away what the one before has left
    void setParticle();
    void playCanCrtParticle();
    void playStartCrtParticle();
    void playEndCrtParticle();
    void removeParticle();
    void addPopParticleToBatch(const std::string& prefix, int number, const Point& position);
    Point effectPoint(int slot) const;

    int m_mode = 0;
    int m_mateId = 0;
    int m_orderedId = 0;          // what the reply is about
    std::multiset<int> m_pressed; // whose order goes out after the effect
    Material m_source{};
    std::vector<Material> m_chain;    // all qualities of the material, the lowest first
    std::map<int, int> m_ownedCounts; // of pieces, by id
    std::array<bool, needed> m_slotFilled{};
    int m_grade = 1; // the quality of the result, 1 to 5
    CCSafeObject<Layer> m_particleLayer;
    ParticleBatches m_particleBatches;

    Bound<Node> m_midNode, m_textFlyNode, m_bottomNode, m_mateNode, m_mateBgNode5, m_popNode, m_endCrtNode;
    std::array<Bound<Node>, 2> m_iconNodes;
    std::array<Bound<Node>, mostColours> m_flyNums, m_mateListNodes, m_sprNodes;
    std::array<Bound<CCLabelQJ>, mostColours> m_nums;
    std::array<Bound<Sprite>, mostColours> m_selectSprs;
    std::array<Bound<Node>, needed + 1> m_mateNodes; // the last one is the result
    std::array<Bound<CCLabelQJ>, needed + 1> m_mateNames;
    std::array<Bound<NineSprite>, needed> m_mplaces;
    Bound<CCLabelQJ> m_num1Label, m_num2Label, m_needLabel, m_infoLabel;
    Bound<NineSprite> m_leftBG, m_rightBG;
    Bound<Button> m_crtBtn;
};

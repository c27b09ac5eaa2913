#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "Ext/ParticleBatches.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"

#include <string>
#include <vector>

class BuildCCB;
class BuildingController;
class CCLabelBatch;
class CCLabelBatchNode;
class FunBuildInfo;
class ParticleSystem;
class Touch;

/**
 * What the buildings of the city and of the dragon valley have in common, as have their empty places:
 * pictures that lie in the scene's batches, taps, the marks of the move mode, the site of work, and
 * particles.
 */
class BuildNode : public CCAniNode, public LayoutOwner
{
public:
    BuildNode();
    ~BuildNode() override;
    /** Takes back what it has put into the scene's layers and batches. */
    virtual void onBuildDelete() = 0;
    void changeBg();
    /** What a building of that type would look like here. */
    void showTmpBuild(int type);
    void hideTmpBuild();
    /** The slot in move mode, or -1. */
    int getCurPos();
    void unLockTile(RefObject* slot);

    // Taps
    /** Presses it, or chooses it in the move mode. */
    virtual void ccTouchEnded(Touch* touch);
    virtual void onClickThis(float unused = 0) = 0;
    /** The coming click is made by code. */
    void onSetClickType() { m_clickType = 1; }
    void onCanClick(float /*unused*/ = 0) { m_canClick = true; }
    void playShadow();
    void stopShadow();
    /** For the building whose key the text names. */
    void playBuildShadow(RefObject* key);
    void stopBuildShadow(RefObject* key);
    void setGary() { setHighlighted(true); }
    void setWhite() { setHighlighted(false); }

    // Moving buildings. The object is a text with a slot, "-1" at the start.
    void onMoveBuild(RefObject* slot);
    void onCancelLastMoveBuild(RefObject* slot);
    void onCancelMoveBuild(RefObject* unused = nullptr);

    /** 0 ends what shows the work. */
    virtual void setTime(int secondsLeft, bool force);
    void refreshLevel();
    virtual bool showsWork() const;
    virtual void onPlayUpEnd(bool moved) = 0;
    /** It glows while its output is boosted. */
    void checkIncreasedStatus();
    /** 1: something waits to be collected, 2: it has been; 4 to 8 are those of single buildings. */
    virtual void onShowParticleByType(int kind);
    void onFlyOutPut(float unused = 0);
    /** Fades what only a shown state bubble goes with. */
    void onPlaySpeEffect(bool show);

    void onEnter() override;
    void onExit() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

    // The place it takes, in the scene's units
    int m_mainNodeW = 0;
    int m_mainNodeH = 0;
    int m_touchPriority = 0; // set by the scene

protected:
    /** Of all buildings of its scene. */
    virtual BuildingController* controller() const = 0;
    /** Null for an empty place. */
    virtual FunBuildInfo* record() const = 0;
    virtual BuildNode* makePreview(int type) = 0;
    /** Into the scene's batches. */
    virtual void putPicture(Sprite* picture, int number) = 0;
    virtual void setHighlighted(bool highlighted) = 0;
    virtual Node* makeSiteGlow() = 0;
    /** The bubble over it. */
    virtual void addBubble() = 0;
    virtual void removeBubble() = 0;
    virtual void takeBackPictures() = 0;
    virtual void onCheckOutPut() = 0;
    virtual void onPlayParticle() = 0;
    /** While the server has not confirmed an upgrade that was bought outright. */
    virtual void showBoughtUpgrade() = 0;
    struct BoostGlow
    {
        int frameCount;
        float scale;
        Point position; // in the batch
        int zOrder;
        Point sparks; // from its corner
    };
    virtual BoostGlow boostGlow() const = 0;

    bool isPlace() const { return m_buildingKey <= 1000; }
    int slot() const { return m_buildingKey % 1000; }
    int type() const { return m_buildingKey / 1000; }
    /** Buildings only change places within their group; 0 is none. */
    static int moveGroup(int slot) { return slot < 6 || slot > 53 ? 0 : slot >= 17 && slot <= 51 ? 1 : 2; }
    virtual bool canMove() { return !isPlace(); }
    virtual bool canChangeWith(int slot)
    {
        return moveGroup(slot) != 0 && moveGroup(slot) == moveGroup(getCurPos());
    }

    static Point fitBetween(const Point& point, const Point& low, const Point& high);

    // Pictures
    int pictureStage() const;
    static std::string layoutOf(const std::string& pic, int stage);
    virtual void loadLayout(const std::string& name);
    MemberBindings bindPictures(RefObject* target, const char* name, Node* node);
    void takeSizeOfTouchNode();
    void makeLevelLabel(float scale);
    void showLevel(bool show);
    bool initPreview(int type, int x, int y, Node* batch, int zOrder, Node* blendBatch, int firstNumber);
    void makeTileFrame(int slot);
    int handOverPictures(int number);
    void place(Sprite* sprite, Node* batch, int number);
    void takePlace(int x, int y, Node* effectLayer, Node* bubbleLayer, Node* batch, int zOrder,
                   Node* blendBatch);
    void leavePlace();
    /** All that lie in the scene's batches. */
    void removePictures();

    // Work
    /** Whether a finished job waits to be collected. */
    bool isCanRecState() const;
    void addFeast(bool isGreat);
    bool canPayUpgrade(int queueType) const;
    virtual void showUping();
    void hideUping();
    void onResetDirc(float unused = 0);
    void onPlayUpIcon();
    void stopUpIcon();
    void playCompleteSound(float unused = 0);
    void flyGain(int amount, int fontSize);
    void showFlyOut(float unused);

    // Notices
    virtual void observe(bool on);
    virtual void onRemoveBuildState(RefObject* key) = 0;
    virtual void quickProduceTroop(RefObject* text) = 0;
    virtual void showHarvestAni(RefObject* seconds);
    virtual void playFortSkillEffect(RefObject* /*unused*/ = nullptr) {}

    // Particles. Offsets count from the place's corner.
    Point corner() const;
    /** "Smoke_", 1, 2 are "Smoke_1" and "Smoke_2". */
    static std::vector<std::string> numbered(const char* stem, int first, int last);
    void showParticles(const std::vector<std::string>& names, const Point& offset);
    void showSpeParticles(const std::vector<std::string>& names, const Point& offset);
    void addParticleToBatch(ParticleSystem* particle);
    void addSpeParticleToBatch(ParticleSystem* particle);
    void addForgeFireParToBatch(ParticleSystem* particle);
    void onHideParticle() { m_parVec.clear(); }
    void onHideSpeParticle() { m_speParVec.clear(); }
    void onHideForgeFirePar() { m_forgeParVec.clear(); }
    void showForgeFire(float unused = 0);
    void showWorkshop();

    int m_buildingKey = 0; // or the slot of an empty place
    std::string m_layout;  // the name of the one that it shows

    // Pictures. What has its place lies in the scene's batches.
    CCSafeObject<Node> m_mainNode; // holds the layout
    CCSafeObject<Node> m_touchNode;
    CCSafeObject<Node> m_lvNode;
    CCSafeObject<Node> m_arrNode;
    CCSafeObject<Sprite> m_spr;
    CCSafeObject<Sprite> m_skinSpr; // the castle's, in place of its picture
    CCSafeObject<Sprite> m_tileSpr;
    CCSafeObject<Sprite> m_tileFrameSpr; // marks places in the move mode
    CCSafeObject<Sprite> m_arrSpr;       // an upgrade is possible
    CCSafeObject<Sprite> m_lvBG;
    CCSafeObject<CCLabelBatch> m_lvLabel;
    CCSafeObject<ValueArray> m_sprArray; // every picture in the scene's batches
    float m_arrBaseY = 0;

    // The scene's layers and batches
    int m_parentX = 0;
    int m_parentY = 0;
    int m_zOrder = 0;
    CCLabelBatchNode* m_labelBatchNode = nullptr;
    Node* m_parentLayer = nullptr; // for effects
    Node* m_upLayer = nullptr;     // for bubbles
    Node* m_batchNode = nullptr;
    Node* m_blendBatchNode = nullptr;
    CCSafeObject<Node> m_upEffectNode; // in the effect layer, at the place's corner
    CCSafeObject<Node> m_centerNode;   // at its centre

    bool m_canClick = true;
    int m_clickType = 0;
    bool m_isLockJump = false;
    bool m_isUpingShown = false;
    CCSafeObject<BuildCCB> m_buildCCB;

    // Looks that come and go
    CCSafeObject<Sprite> m_glowSpr; // the output is boosted
    CCSafeObject<Sprite> m_speSpr;
    std::vector<CCSafeObject<Sprite>> m_speSprs;
    bool m_isShowState = false; // the bubble of its work, its output or its tip
    ParticleBatches m_parVec;
    ParticleBatches m_speParVec; // come and go apart from the others
    ParticleBatches m_forgeParVec;

    int m_outPut = 0;
    int m_harvestSeconds = 0; // of output, paid by the lord's skill

private:
    void addSite();
    bool takesPartInMove();
    void pulseTileFrame();
    /** Whether its output is; the glow ends when it no longer is. */
    bool isBoosted(const FunBuildInfo& building);
    void onShowBuildState(RefObject* key);
    void buildFunctionEffect(RefObject* key);
    void onShowSpeEffect(float unused);
};

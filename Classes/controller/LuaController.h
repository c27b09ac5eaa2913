#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"
#include "engine/base/WeakNode.h"

#include <deque>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <vector>

class ActivityEventObj;
class GoldExchangeItem;
class HttpClient;
class HttpResponse;
class Node;
class PackDelivery;
class ParticleSystem;
class ScriptValue;
class Sprite;
class SystemLabel;
class ValueArray;
class ValueDict;
enum class FlyHintType;

/** A gift pack that the player has sent. */
struct ExchangeGiftStruct
{
    std::string exchangeId;
    std::string receiverId;
    std::string uid;     // the sender's
    double sendTime = 0; // server seconds
};

/**
 * The downloadable scripts: their pack, what they draw for the game, and what they ask of it. Lives as long
 * as the process. GL thread only.
 *
 * The checks and panels are in LuaController.cpp, the download in LuaPackUpdate.cpp, what scripts can call in
 * LuaServices.cpp, the banner on top of the screen in LuaNotices.cpp, gifts in LuaGifts.cpp, translation in
 * LuaTranslation.cpp.
 */
class LuaController : public RefObject
{
public:
    /** The two services of `translate`. */
    enum TRANSLATETYPE
    {
        TRANSLATE_CHAT = 0,    // for the chat window
        TRANSLATE_SUPERMAN = 1 // a player's words about himself: "superManDes" with the translation
    };

    static LuaController* getInstance();
    LuaController();
    ~LuaController() override;

    // The pack
    /** Whether the server has announced one. */
    bool isLuaOpen() const;
    bool initLua();
    void addLuaPath();
    std::string getLuaPath() const;
    std::string getLuaFile() const;
    /** Whether the scripted panels may be built now; when not, their download has begun. */
    bool checkActLuaValid(ActivityEventObj* event);
    bool checkLuaValid(const std::string& panelName, const std::string& panelCode,
                       const std::string& packType);
    /** Only whether the files are there. */
    bool showNoramlIcon(const std::string& panelName) const;

    // Fetching it
    /** True when a download was to begin. */
    bool checkUpdate();
    void resetVersionAndUpdate();
    /** Fetches the files of the one panel that was checked last. */
    void updateNewResource();

    // What the pack draws for the store
    /** Builds the pack's panel into the node. */
    void showExchangeSale(Node* container, GoldExchangeItem* pack);
    /** Puts an offer's picture for the display into the node; the offer is the pack's field list. */
    void createExchangeIcon(Node* container, const std::string& offer);
    /** Puts an offer's banner into the node and tells where its buy button lies there. */
    Rect createExchangeAdvCell(Node* container, const std::string& offer);
    void updateExchangeAdvCell(Node* cell, const std::string& offer);
    // The node that the scripts are to fill; null when it is gone
    Node* getSaleViewContainer() const;
    Node* getAdvCellContainer() const;
    Node* getAdvCell() const;
    Node* getIconContainer() const;

    // What the pack draws for an event, once `checkActLuaValid` has said yes; null when it has none
    Node* createActivityListCellSprite(ActivityEventObj* event);
    Node* createActivityAdCell(ActivityEventObj* event);
    Node* createActivityView(ActivityEventObj* event);
    Node* createActivityRwdView(ActivityEventObj* event);
    // and its words for the event's exchange
    std::string getBuyBtnLabel(const std::string& eventId);
    std::string getCollectLabel(const std::string& eventId);
    std::string getActRefTip(const std::string& eventId);
    std::string getActTips(const std::string& eventId);

    // Requests of the scripts
    void sendCMD(const std::string& key, ValueDict* params);
    /** Keeps the reply for them. */
    void backCMD(const std::string& key, ValueDict* reply);
    ValueDict* getCMDParams(const std::string& key);
    /** Asks for the offers of all running exchange events. */
    void getActExcData();

    // Gifts to others
    void initExchangeGiftInfo(ValueArray* gifts);
    void updateExchangeGiftInfo(const std::string& receiverId, const std::string& packId, double seconds);
    /** What a pack holds, as the scripts read it; "" for an unknown one. */
    std::string getComtainsStr(const std::string& packId);
    void toSelectUser(const std::string& packId, bool closeAll, int backTo);
    /** 1 opens the offer that the player came from, 2 the gold store. */
    void backToExchange(int backTo);
    /** Type 0 stands for the pack's own; the player may be told why not. */
    bool canSendExchange(const std::string& packId, const std::string& uid, const std::string& name, int type,
                         bool showMessage);
    void callPayment(const std::string& packId);
    void callPaymentToFriend(const std::string& packId, const std::string& uid, const std::string& name);

    // Notices that roll by on top of the screen, one at a time
    /** A player's, of "senderUid", "msg" and "tag"; the scripts draw it. */
    void addChatNotice(ValueDict* notice);
    /** The game's own; the time in milliseconds. */
    void addSystemUpdate(double countDown, bool isLogin, const std::string& tip, FlyHintType type,
                         const std::string& icon);
    /** Ends the shown one and takes the next, which may not show. */
    void changeChatNotice(RefObject* object);
    /** A countdown to the server's stop that has waited for the shell's window shows now. */
    void showWaitingCountdown();
    void closeChatNotice();
    /** Drops all, also those that wait. */
    void clearChatNotice();
    Node* getChatNoticeContainer();

    // Translation
    bool canTranslate() const;
    void setTranslateMark();
    /** `attempt` counts the time-outs so far. */
    void translate(const std::string& text, const std::string& language, int attempt, int type);
    /** Blanks and letters beyond ASCII as an address has them. */
    static std::string encodeUrl(const std::string& text);

    // Services for the scripts, which get a text that is no constant back as a further result
    static void doResourceByCommonIndex(int index, bool load);
    static std::string getResourceNameByType(int type);
    static ParticleSystem* createParticleForLua(const std::string& name);
    static std::string getLang(std::string& key);
    static std::string getLang1(std::string& key, std::string& argument);
    static std::string getDollarString(std::string& dollar, std::string& productId);
    /** With a comma every three digits. */
    static std::string getCMDLang(std::string& number);
    static void addButtonLight(Node* node);
    static void addItemIcon(Node* node, std::string& id, SystemLabel* label);
    static void addIconByType(Node* node, std::string& id, SystemLabel* label, int kind, int size);
    static int getWorldTime();
    static std::string getSECLang(int seconds);
    static void removeAllPopup();
    static void showDetailPopup(std::string& packId);
    static bool checkSkeletonFile(const std::string& name);
    static void addSkeletonAnimation(Node* node, const std::string& dataFile, const std::string& atlasFile,
                                     const std::string& animation, float scale);
    static int getStringLength(std::string& text);
    /** Both ends count. */
    static std::string getUTF8SubString(std::string& text, int first, int last);
    static std::string getPlatform();
    static std::string getLanguage();
    static void removeLastPopup();
    static int getTimeStamp();
    static void playEffects(const std::string& name);
    static void setTitleName(const std::string& title);
    void showActRwdViewByActId(const std::string& id);
    static Sprite* createGoodsIcon(std::string& id, int size);
    static void removeAllPopupView();
    static void openBagView(int kind);
    static ValueDict* getGoodsInfo(std::string& id);
    static std::string getObjectType(RefObject* object);
    static std::string retReward(ValueArray* rewards);
    static void flyHint(const std::string& icon, const std::string& title, const std::string& text);
    static void showTipsView(const std::string& text, int alignment);
    static bool isIosAndroidPad();

    // As the server announced them at log-in
    std::string m_serverVersion;
    std::string m_packCode; // the pack's MD5 digest
    int m_downloadSpace = 500;
    int m_unzipSpace = 350;

private:
    enum DownloadKind
    {
        nothing = 0,
        fullPack = 1,
        panelPack = 2
    };
    enum class BannerForm
    {
        scene,
        popup
    };

    // Scripts
    /** Runs the pack's main script and calls a function of it. What fails is logged and answers nothing. */
    std::vector<ScriptValue> callScript(const char* function, std::initializer_list<ScriptValue> arguments,
                                        int results);
    /** The entries that are texts, as scripts get them. */
    static std::map<std::string, std::string> textsOf(const ValueDict* entries);
    Node* drawActivity(const char* function, ActivityEventObj* event);
    std::string askText(const char* function, const std::string& eventId);

    // The pack
    bool isPackComplete();
    bool hasScriptFile(const std::string& name) const;
    bool initMD5Info();
    bool checkLuaFiles() const;
    static int getVersionData(const std::string& path);
    std::string getZipPath() const;
    void startDownload();
    void fetch(const std::string& pack, const std::string& md5);
    /** It has come a moment ago, whole or damaged, and is not fetched again now. */
    bool isResting(const std::string& pack, const std::string& md5) const;
    void takeStage(int stage);
    void endAttempt();
    bool installKeptZip();
    void saveDownloadVersion(float);
    void saveClientVersion(float);
    void saveClientVersion1(float);
    void writeVersionFile(const std::string& fileVersion) const;
    void replaceNewLuaFile();
    void endInstallation();
    void changeUI(float);

    // Notices
    bool isBannerUp() const;
    void removeBanner();
    void showNextNotice() { changeChatNotice(nullptr); }
    void createChatNotice(ValueDict* notice);
    bool addSystemHint(const ValueDict* notice, double& playTime);
    bool addScriptedBanner(const ValueDict* notice, double& playTime);
    void showSceneNotice(BannerForm form);
    void ChatNoticeInView(RefObject* object);
    void ChatNoticeInSceen(RefObject* object);

    /** Forgets another account's replies. */
    void keepToAccount();
    /** The first that the player has sent of this pack to this player; null for none. */
    ExchangeGiftStruct* findGift(const std::string& packId, const std::string& receiverId);

    void onTranslate(HttpClient* client, HttpResponse* response);
    void onTranslateBack(const std::string& reply, const std::string& source, int type);

    CCSafeObject<ValueDict> m_cmdReplies; // by command
    WeakNode m_saleViewContainer;
    WeakNode m_advCellContainer;
    WeakNode m_advCell;
    WeakNode m_iconContainer;

    std::string m_writablePath;
    bool m_luaStarted = false;
    bool m_searchPathAdded = false;
    bool m_isDownloading = false;
    DownloadKind m_downloadKind = nothing;
    std::unique_ptr<PackDelivery> m_delivery;
    std::string m_clientVersion;     // installed
    std::string m_targetVersion;     // being fetched
    std::string m_downloadedVersion; // not installed yet
    std::string m_panelName;
    std::string m_panelCode;                          // its MD5 digest
    std::map<std::string, std::string> m_versionInfo; // of the installed pack
    std::string m_fetchedPack;                        // the latest, with its digest
    std::map<std::string, double> m_restsUntil;       // packs not to be fetched again at once; running clock

    WeakNode m_chatNoticeContainer;
    WeakNode m_countdown; // to the server's stop
    std::deque<CCSafeObject<ValueDict>> m_chatNoticeQueue;

    std::vector<ExchangeGiftStruct> m_exchangeGiftRecords;
    std::string m_account; // whose replies the scripts have
};

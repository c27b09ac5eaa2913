#pragma once

#include <string>

class UpdateManagerDelegateProtocol;

/**
 * Checks once after log-in for a newer package of the app's data files. There never is one: the delegate
 * hears so on the next frame, and the game goes on with the files it has.
 */
class UpdateManager
{
public:
    enum UMErrorCode
    {
        noNewVersion = 2, // the local files stay in use
        alreadyRunning = 4
    };

    UpdateManager();
    ~UpdateManager();
    UpdateManager(const UpdateManager&) = delete;
    UpdateManager& operator=(const UpdateManager&) = delete;

    void setDelegate(UpdateManagerDelegateProtocol* delegate) { m_delegate = delegate; }
    void update();
    bool checkUpdate();
    void sendErrorMessage(UMErrorCode code);

private:
    class Helper;
    Helper* m_helper;
    UpdateManagerDelegateProtocol* m_delegate = nullptr;
};

/** What comes of a check for newer data files. */
class UpdateManagerDelegateProtocol
{
public:
    virtual ~UpdateManagerDelegateProtocol() = default;
    virtual void onError(UpdateManager::UMErrorCode /*code*/) {}
    virtual void onProgress(int /*percent*/) {}
    virtual void onSuccess() {}
};

#pragma once

/** What comes of a check for newer data files. */
class UpdateManagerDelegateProtocol;

/** Checks once after log-in for a newer package of the app's data files. */
class UpdateManager
{
public:
    enum UMErrorCode
    {
        noNewVersion = 2, // the local files stay in use
        alreadyRunning = 4
    };

    void setDelegate(UpdateManagerDelegateProtocol* delegate);
    void update();
};

class UpdateManagerDelegateProtocol
{
public:
    virtual ~UpdateManagerDelegateProtocol() = default;
    virtual void onError(UpdateManager::UMErrorCode /*code*/) {}
    virtual void onProgress(int /*percent*/) {}
    virtual void onSuccess() {}
};

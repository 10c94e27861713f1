#pragma once

// Answers for the whole game whether it is online: there is a network, and the last exchange that anybody reported
// reached its server. A failure counts for a few seconds only, so that somebody tries again; what the game asks of its
// own accord waits longer and longer. An answer of any status, 500 too, has reached the server.

#include "framework/locator/ServiceManager.h"
#include "services/connectivityservice/IConnectivityService.h"
#include "services/connectivityservice/QoS.h"
#include "services/datastore/DataStoreManager.h"

namespace Veskar::Core::ConnectivityService {

enum class ConnectivityOverrideStates { NoOverride, OverrideToConnected, OverrideToUnconnected };
ORVANE_ENUM(ConnectivityOverrideStates, NoOverride, OverrideToConnected, OverrideToUnconnected)

/// The override that a tester has left for the next session.
class ConnectivityServiceDataStore : public DataStore::Definition::DataStoreBase,
                                     public DataStore::Definition::UnencryptedDataStoreAttribute {
public:
    ConnectivityOverrideStates OverrideState() const { return _overrideState; }
    void SetOverrideState(ConnectivityOverrideStates state) { SetField(_overrideState, state, "OverrideState"); }

    static void Describe(RulesOf<ConnectivityServiceDataStore>& rules) { rules.Names(Naming::Capitalised); }

private:
    ConnectivityOverrideStates _overrideState = ConnectivityOverrideStates::NoOverride;

    ORVANE_MEMBERS(ConnectivityServiceDataStore, (), _overrideState)
};

class ConnectivityService : public Services::IService, public IConnectivityService, public Referable {
public:
    ConnectivityService(std::shared_ptr<FileManagement::IFileSystem> fileSystem,
                        std::shared_ptr<FileManagement::IFileSystem> encryptedFileSystem);

    int ErrorShelfLifeInMilliseconds() const override { return _errorShelfLifeInMilliseconds; }
    void SetErrorShelfLifeInMilliseconds(int milliseconds) override;
    bool ConnectionStatus() const override { return HasConnectivity(); }
    bool IsTimeToAsk() const override;
    Reachability NetworkType() const override { return Network::GetReachability(); }
    Event<bool>& OnConnectionStatusChanged() override { return _onConnectionStatusChanged; }
    void InitialiseDebugOverride() override;
    void ProcessResponse(const CommunicationServices::Http::IHttpRequestBuilder& request,
                         const CommunicationServices::Http::IHttpResponse* latestResponse, int retryCount) override;
    void HandleUpdate(float deltaTime) override;

    virtual bool HasConnectivity() const;
    bool LastResponseResult() const { return _currEndpointResult; }
    const QoS& GetQoS() const { return _connectivityQoS; }

    ConnectivityOverrideStates OverrideStateOnPersistent() const { return _dataStore->OverrideState(); }
    void SetOverrideNextSession(ConnectivityOverrideStates state);
    void ResetOverrideNextSession() { SetOverrideNextSession(ConnectivityOverrideStates::NoOverride); }

    /// For this session.
    ConnectivityOverrideStates ConnectivityOverrideState = ConnectivityOverrideStates::NoOverride;

private:
    static constexpr int k_rollingAverageSampleCount = 10;

    DataStore::DataStoreManager _dataStoreManager;
    std::shared_ptr<ConnectivityServiceDataStore> _dataStore;
    QoS _connectivityQoS{k_rollingAverageSampleCount};
    int _errorShelfLifeInMilliseconds = 5000;
    double _shelflifeExpiry = 0;  // in unscaled time, which the player cannot set back
    double _rest = 0;             // the latest, in seconds; 0 since the last answer
    double _restExpiry = 0;
    bool _currEndpointResult = true;
    // As the latest update saw them.
    Reachability _network = Network::GetReachability();
    bool _isTimeToAsk = true;
    Event<bool> _onConnectionStatusChanged;
};

}  // namespace Veskar::Core::ConnectivityService

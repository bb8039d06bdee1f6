using Engine.Frame;
using Roded.ABTesting;
using Roded.Configurations;
using Roded.Projects;
using Roded.RodedNetwork.Apps;
using Roded.RodedNetwork.Distribution;
using Roded.RodedNetwork.Telemetry;
using Roded.UserData;

namespace Roded.RodedNetwork;

/// <summary>Counts installations and starts of the game, finds the maker's other games on the device, and opens their pages.</summary>
public sealed class RodedNetworkService : IRodedNetworkService
{
    private static bool s_initialized;

    private AppsQueryService _queryService;

    public static bool IsReady => s_initialized && UserTelemetry is not null;

    /// <summary>Opens the pages of stores.</summary>
    public static IAppDistributor Distributor { get; private set; }

    public static RodedNetworkUser User { get; private set; }

    public static RodedNetworkTracking UserTelemetry => User?.UserTelemetry;

    public static int TotalNbInstall => UserTelemetry?.TotalNbInstall ?? 0;

    public static int TotalNbLaunch => UserTelemetry?.TotalNbLaunch ?? 0;

    /// <summary>How campaigns of this game begin.</summary>
    public static string CampaignTokenPrefix => "VN_" + RodedProjectSettings.ProjectShortCode;

    public static string ProviderToken => RodedNetworkSettings.Current.ProviderToken;

    /// <summary>Where a picture or film lies, with {0} for its name; empty while there is no server for them.</summary>
    public static string Uri => RodedNetworkSettings.Current.ContentAddress("prod/{0}");

    public void LoadProfile()
    {
        User = new RodedNetworkUser();
        RodedUserData.Instance.Load();
        User.UserTelemetry.RodedIDCreated = RodedUserData.Instance.NewPrivateId;
        _queryService = new AppsQueryService();
        User.UserTelemetry.ListOfInstalledApps = _queryService.GetListOfInstalledApps();
        RodedNetworkTelemetry.SetAgeGateListOfInstalledApps();
    }

    public void SaveUserData() => User?.SaveTelemetry();

    public void Initialize()
    {
        if (s_initialized)
        {
            return;
        }
        s_initialized = true;
        User.InitializeUserTelemetry(RodedProjectSettings.ProjectShortCode);
        RodedNetworkTracking.Current = UserTelemetry;
        ABTest.Configuration?.SetNumberOfInstalls(TotalNbInstall);
        if (!DataServerClient.IsInstanceNull)
        {
            DataServerClient.Instance.Add(new RodedNetworkParameterProvider());
        }
        Distributor = new GooglePlay();
        ApplicationPauseRelay.Init();
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => (s_initialized, Distributor, User, RodedNetworkTracking.Current) = (false, null, null, null);
}

using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Objects;
using Roded.CrashReports;
using Roded.FrameHooks;
using Roded.Initialization;
using Roded.Networking;
using Roded.Saving;
using Roded.UserData;

namespace Roded.Analytics.Crashes;

/// <summary>Begins to look out for crashes, and sends the reports of earlier ones where there is a server and a grown-up has agreed.</summary>
public sealed class BacktraceInitializer : ModuleInitializer
{
    private const string LastSentKey = "LastSentCrashReport";
    private const int ToldByTheGame = 1;

    private static BacktraceSettingsConfiguration s_configuration;
    private static bool s_isSending;

    // While nobody has agreed to crash reports. Crashes from that time are never told.
    private static bool s_isForbidden;

    protected override void InitializeModule()
    {
        CrashWatch.Begin();
        s_configuration = DataAsset.Create<BacktraceSettingsConfiguration>();
        s_configuration.Updated += static _ => Apply();
        s_configuration.Load();
        Sharing.Changed += SendNext;
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => true;

    private static void Apply()
    {
        BacktraceWrapper.Keeps = s_configuration.EnableBreadcrumbs && (s_configuration.BreadcrumbLogType & ToldByTheGame) != 0 ? IsLevelKept : static _ => false;
        Sharing.SetServer(SharedData.Crashes, s_configuration.Enabled ? s_configuration.ServerAddress : "");
        SendNext();
    }

    // Sends one report after another, and none twice.
    private static void SendNext()
    {
        if (!Sharing.IsAllowed(SharedData.Crashes))
        {
            s_isForbidden = SaveManager.Existing is not null && !Sharing.IsAgreedTo(SharedData.Crashes);
            return;
        }
        if (s_isForbidden && CrashReport.All is [var newest, ..])
        {
            Preferences.SetText(LastSentKey, Path.GetFileName(newest));
        }
        s_isForbidden = false;
        if (s_isSending)
        {
            return;
        }
        var last = Preferences.GetText(LastSentKey, "");
        var next = CrashReport.All.Where(path => string.CompareOrdinal(Path.GetFileName(path), last) > 0).Order(StringComparer.Ordinal).FirstOrDefault();
        if (next is null)
        {
            return;
        }
        var text = File.ReadAllText(next);
        if (!IsSent(text))
        {
            Skip(next);
            return;
        }
        s_isSending = true;
        WebRequest.Post(s_configuration.ServerAddress, text, answer =>
        {
            s_isSending = false;
            // Without an answer it is tried again at the next start.
            if (answer.Result == WebRequestResult.Success)
            {
                Skip(next);
            }
        }, "text/plain");
    }

    private static void Skip(string path)
    {
        Preferences.SetText(LastSentKey, Path.GetFileName(path));
        DelayCall.BySeconds(60f / Math.Max(1, s_configuration.ReportsPerMinute), SendNext);
    }

    private static bool IsSent(string text)
        => (s_configuration.SendAnrExceptions || !text.Contains(CrashWatch.StoodStill, StringComparison.Ordinal))
            && (s_configuration.SendOutOfMemoryExceptions || !text.Contains(nameof(OutOfMemoryException), StringComparison.Ordinal));

    private static bool IsLevelKept(LogType type) => (s_configuration.BreadcrumbLogLevel & type switch
    {
        LogType.Warning => 2,
        LogType.Log => 4,
        LogType.Exception => 8,
        _ => 16,
    }) != 0;

    [StartHook(StartMoment.BeforeFirstScene, Order = -50)]
    private static void Forget() => (s_configuration, s_isSending, s_isForbidden, BacktraceWrapper.Keeps) = (null, false, false, null);
}

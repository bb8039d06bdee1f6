/*
 * Draws a window for developers with three tabs over the server's and the device's file lists, and
 * passes presses on to ManifestManager and PauseManager. Draw has to run again each time the
 * window is drawn; a button is drawn and asked for its press in the same call. The lists and
 * downloads belong to ManifestManager, so only the chosen tab, the scroll position and the pending
 * confirmations are kept here, in static fields without locks.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Engine;
using Engine.Numbers;
using Engine.Screen.Pages;
using Roded.Pausing;

namespace Roded.Downloads;

/// <summary>
/// Draw sends a value without a case of its own to the local list, so a new tab needs a case there
/// and an entry in DrawToolbar.
/// </summary>
public enum TabType
{
    Overview = 0,
    Server = 1,
    Local = 2,
}

/// <summary>Shows developers which files a server has and which of them are here, to download and delete them.</summary>
public static class DebugWindow
{
    /// <summary>
    /// Measured on Clock.RealTime: a first press at 10 leaves the confirming button up until 13.
    /// Then the first button returns, and its next press overwrites the old entry.
    /// </summary>
    private const float SecondsToConfirm = 3;

    private static readonly GuiStyle s_red = new() { TextColor = new Color(1, 0.5f, 0.45f) };
    private static readonly GuiStyle s_green = new() { TextColor = new Color(0.5f, 1, 0.5f) };

    // The files whose deletion was asked for once, and until when a second press confirms that.
    private static readonly Dictionary<string, double> s_pendingDelete = [];

    private static TabType s_activeTab;
    private static bool s_keepAtBottom;
    private static Vector2 s_scroll;

    /// <summary>Inside the window that is being drawn.</summary>
    public static void Draw()
    {
        // Comes first, so a press on a tab changes both the tab and the scroll position before the
        // lines below use them.
        DrawToolbar();
        // While the view is held at the bottom, the kept position is ignored and an endless offset
        // is asked for at each draw.
        s_scroll = Gui.BeginScroll(s_keepAtBottom ? new Vector2(0, float.PositiveInfinity) : s_scroll);
        switch (s_activeTab)
        {
            case TabType.Overview:
                DrawOverview();
                break;
            case TabType.Server:
                DrawServer();
                break;
            default:
                DrawLocal();
                break;
        }
        Gui.EndScroll();
    }

    private static void DrawToolbar()
    {
        Gui.BeginRow();
        foreach (var (tab, name) in new[] { (TabType.Overview, "Overview"), (TabType.Server, "Server Manifest"), (TabType.Local, "Local Manifest") })
        {
            if (Gui.Button(tab == s_activeTab ? $"<b>{name}</b>" : name))
            {
                (s_activeTab, s_scroll) = (tab, default);
            }
        }
        if (Gui.Button("Update"))
        {
            ManifestManager.UpdateAllOutdated();
        }
        if (Gui.Button("Download All"))
        {
            ManifestManager.DownloadAll();
        }
        if (Gui.Button(s_keepAtBottom ? "Free Scroll" : "Fixed Scroll"))
        {
            s_keepAtBottom = !s_keepAtBottom;
        }
        Gui.EndRow();
    }

    private static void DrawOverview()
    {
        if (AssetDownloaderConfiguration.RemoteHost.Length == 0)
        {
            Gui.Label("No server is named in AssetDownloader/AssetDownloaderConfiguration.");
        }
        if (ManifestManager.BulkRequest is { } bulk)
        {
            // With 5 files in the bulk request and 5 left the text says file 1 of 5, with 1 left
            // file 5 of 5, and with none left Complete.
            var left = ManifestManager.LocalManifest.ActiveDownloadCount;
            ProgressBar.Draw(ManifestManager.UpdateProgress, left == 0 ? "Complete" : $"Downloading file {bulk.Count - left + 1} of {bulk.Count}");
            ProgressBar.Draw(bulk.ActiveRequest?.Progress ?? 0, bulk.ActiveRequest?.RelativePath ?? "None");
        }
        Gui.BeginRow();
        var pause = PauseManager.Instance;
        // The button is evaluated first and so is drawn in any case. A pause can be ended at any
        // time, but begun only while a bulk request is unfinished.
        if (Gui.Button(pause.IsPaused ? "Resume" : "Pause") && (pause.IsPaused || ManifestManager.BulkRequest is { IsDone: false }))
        {
            (pause.IsPaused ? pause.Resume : (Action)pause.Pause)();
        }
        if (Gui.Button("Clear All Downloaded Assets") && Directory.Exists(Files.PersistentAssets.Folder.Root))
        {
            ClearAll();
        }
        // During an update this would drop the downloads.
        if (Gui.Button("Refresh Manifest") && !ManifestManager.IsUpdating)
        {
            ManifestManager.InitializeManifest();
        }
        Gui.EndRow();
    }

    private static void DrawServer()
    {
        foreach (var path in ManifestManager.ServerManifest?.Keys ?? [])
        {
            DrawFile(path, ManifestManager.ServerManifest[path]);
            if (!ManifestManager.LocalManifest.Contains(path))
            {
                if (Gui.Button("Add to Local Manifest", s_green))
                {
                    ManifestManager.LocalManifest.AddFromServerManifest(path, saveImmediate: true);
                }
            }
            else if (!s_pendingDelete.TryGetValue(path, out var until) || until < Clock.RealTime)
            {
                if (Gui.Button("Remove from Local Manifest", s_red))
                {
                    s_pendingDelete[path] = Clock.RealTime + SecondsToConfirm;
                }
            }
            else if (Gui.Button("<b>Confirm Remove?</b>", s_red))
            {
                s_pendingDelete.Remove(path);
                ManifestManager.LocalManifest.Remove(path, saveImmediate: true);
            }
        }
    }

    private static void DrawLocal()
    {
        var outdated = ManifestManager.OutdatedFiles.ToHashSet();
        foreach (var path in ManifestManager.LocalManifest ?? Enumerable.Empty<string>())
        {
            var file = ManifestManager.LocalManifest[path];
            DrawFile(path, file);
            // The order matters: a running download hides the other states, and a missing file is
            // shown as waiting even if it is outdated too.
            Gui.Label($"    <b>Status:</b> {(file.Downloading ? "Downloading." : !file.Exists ? "Waiting to download." : outdated.Contains(path) ? "Out of Date." : "Up To Date.")}");
            if (file.Downloading && ManifestManager.BulkRequest is { } bulk)
            {
                // A file that is neither active nor waiting counts as done and shows 100%; an
                // active one at 0.426 shows 43%.
                var progress = bulk.ActiveRequest?.RelativePath == path ? bulk.ActiveRequest.Progress : bulk.IsWaiting(path) ? 0 : 1;
                ProgressBar.Draw(progress, $"{MathF.Round(progress * 100)}%");
            }
            else if (outdated.Contains(path) && Gui.Button("Update"))
            {
                ManifestManager.UpdateFile(path);
            }
        }
    }

    private static void DrawFile(string path, ManifestData data)
    {
        Gui.Label($"<b>{path}</b>");
        Gui.Label($"    <b>Hash:</b> {data.Hash}  <b>Date:</b> {data.Date}");
    }

    private static void ClearAll()
    {
        // Removal changes the manifest, so the loop goes over a copy of its paths.
        foreach (var path in ManifestManager.LocalManifest?.ToArray() ?? [])
        {
            ManifestManager.LocalManifest.Remove(path, saveImmediate: false);
        }
        Files.PersistentAssets.Folder.Clear();
    }
}

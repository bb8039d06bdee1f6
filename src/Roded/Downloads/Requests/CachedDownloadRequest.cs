using System;
using System.IO;
using Engine.Drawing;
using Engine.Objects;
using Roded.FrameHooks;
using Roded.Networking;

namespace Roded.Downloads.Requests;

/// <summary>Downloads a picture or film for the media cache, and measures that. One that is there already isn't downloaded again.</summary>
public sealed class CachedDownloadRequest
{
    /// <summary>Pictures and films beside the game are never larger.</summary>
    private const long LargestFile = 64 << 20;

    /// <summary>Pixels. Larger pictures take long to unpack and much memory, however small their file is.</summary>
    private const int LongestSide = 2048;

    // The first bytes of every film.
    private static readonly byte[] s_filmHead = [0x1A, 0x45, 0xDF, 0xA3];

    private readonly DownloadFolder _folder;
    private readonly DurationTracker _downloadTracker = new();
    private readonly DurationTracker _responseTracker = new();

    private Transfer _transfer;

    /// <param name="cacheFolder">The folder for the copy; null for the usual one.</param>
    public CachedDownloadRequest(string uri, DownloadFolder cacheFolder = null)
    {
        ArgumentNullException.ThrowIfNull(uri);
        _folder = cacheFolder ?? ContentProvider.Folder;
        RemoteUri = new Uri(uri);
        LocalPath = _folder.PathOf(ToName(RemoteUri)) ?? "";
    }

    public event Action<CachedDownloadRequest> Completed;

    public event Action<CachedDownloadRequest> Failed;

    public Uri RemoteUri { get; }

    /// <summary>The copy, a file on this machine; null for an address that can't be the name of one.</summary>
    public Uri LocalUri => ToLocalUri(_folder, RemoteUri);

    /// <summary>The copy's path, or empty.</summary>
    internal string LocalPath { get; }

    public bool LoadedFromCache { get; private set; }

    public ulong KBsDownloaded { get; private set; }

    /// <summary>In kilobytes a second.</summary>
    public double DataTransferSpeed { get; private set; }

    /// <summary>The milliseconds until the first byte.</summary>
    public double ResponseTime { get; private set; }

    /// <summary>In milliseconds, at least 1.</summary>
    public double DownloadTime { get; private set; }

    /// <summary>The name that the server gives itself.</summary>
    public string SeverInfo { get; private set; } = "NA";

    public string Error { get; private set; }

    /// <summary>The server doesn't give it.</summary>
    public bool IsIsHttpError { get; private set; }

    public bool IsNetworkError { get; private set; }

    /// <summary>-1 without an answer.</summary>
    public long ResponseCode { get; private set; } = -1;

    /// <summary>The copy of an address: neither server nor question count, and it is nowhere but in the folder.</summary>
    public static Uri ToLocalUri(DownloadFolder cachePath, Uri remoteUri)
    {
        ArgumentNullException.ThrowIfNull(cachePath);
        ArgumentNullException.ThrowIfNull(remoteUri);
        return cachePath.PathOf(ToName(remoteUri)) is { } path ? new Uri(path) : null;
    }

    internal static string ToName(Uri remoteUri) => remoteUri.AbsolutePath.TrimStart('/');

    public void Send()
    {
        // With a hash, the transfer itself looks whether the right file is here, and then asks nobody.
        LoadedFromCache = RemoteUri.Fragment.Length == 0 && IsMedia(LocalPath);
        if (LoadedFromCache)
        {
            Guard.Raise(Completed, this);
            return;
        }
        _downloadTracker.BeginInMilliseconds();
        _responseTracker.BeginInMilliseconds();
        UpdateRunner.UpdateCallback += WaitForFirstByte;
        _transfer = Transfer.Start(new TransferOrder(RemoteUri.AbsoluteUri, _folder, ToName(RemoteUri)) { Largest = LargestFile }, OnEnded);
    }

    // A server can give out its own page instead, or anything else. That is forgotten, and asked for again the next time.
    private bool IsMedia(string path)
    {
        if (!File.Exists(path))
        {
            return false;
        }
        if (PictureFile.SizeOf(path) is var (width, height) ? Math.Max(width, height) <= LongestSide : IsFilm(path))
        {
            return true;
        }
        _folder.Delete(ToName(RemoteUri));
        return false;
    }

    private static bool IsFilm(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var head = new byte[s_filmHead.Length];
            return file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) == head.Length && head.AsSpan().SequenceEqual(s_filmHead);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private void WaitForFirstByte()
    {
        if (_transfer.Received > 0)
        {
            ResponseTime = _responseTracker.EndInMilliseconds();
            UpdateRunner.UpdateCallback -= WaitForFirstByte;
        }
    }

    private void OnEnded(Transfer transfer)
    {
        UpdateRunner.UpdateCallback -= WaitForFirstByte;
        Error = transfer.Error;
        IsIsHttpError = transfer.Result == TransferResult.ProtocolError;
        IsNetworkError = transfer.Result == TransferResult.ConnectionError;
        ResponseCode = transfer.ResponseCode > 0 ? transfer.ResponseCode : -1;
        SeverInfo = transfer.Server.Length > 0 ? transfer.Server : SeverInfo;
        if (transfer.Result == TransferResult.Success && !IsMedia(LocalPath))
        {
            Error = "What came is no picture or film that the game can show.";
        }
        if (transfer.Result != TransferResult.Success || Error.Length > 0)
        {
            Guard.Raise(Failed, this);
            return;
        }
        LoadedFromCache = transfer.ResponseCode == 0;
        if (LoadedFromCache)
        {
            Guard.Raise(Completed, this);
            return;
        }
        KBsDownloaded = (ulong)transfer.Received / 1024;
        DownloadTime = Math.Max(_downloadTracker.EndInMilliseconds(), 1);
        DataTransferSpeed = Math.Truncate(KBsDownloaded / (DownloadTime / 1000));
        Guard.Raise(Completed, this);
    }
}

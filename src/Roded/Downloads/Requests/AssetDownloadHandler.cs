using System;
using System.Collections.Generic;
using System.IO;
using Engine;
using Roded.Networking;

namespace Roded.Downloads.Requests;

/// <summary>
/// Downloads the content of a file. Until it is complete, it lies in a folder of its own, from which the next attempt goes on.
/// </summary>
public sealed class AssetDownloadHandler(DownloadFolder persistentFolder, string relativePath, string completedName)
{
    public const string WorkingDirectory = "Temp";

    private const int Kilobyte = 1024;

    private readonly string _working = $"{WorkingDirectory}/{relativePath}";

    private Transfer _transfer;
    private long _previousBytesReceived;
    private double _startTime;

    public string WorkingPath => persistentFolder.PathOf(_working) is { } path ? path + DownloadFolder.PartEnding : "";

    public string CompletedPath => persistentFolder.PathOf(completedName) ?? "";

    public bool ReceivedContentLength => _transfer?.Total >= 0;

    /// <summary>The bytes of this attempt.</summary>
    public long BytesReceived => Math.Max((_transfer?.Received ?? 0) - _previousBytesReceived, 0);

    public float ElapsedTime => (float)(Clock.Now - _startTime);

    /// <summary>In kilobytes a second.</summary>
    public float EstimatedSpeed => BytesReceived / MathF.Max(ElapsedTime, float.Epsilon) / Kilobyte;

    /// <summary>Whether the download has ended, with or without success.</summary>
    public bool IsComplete => _transfer is { Result: not TransferResult.InProgress };

    public TransferResult Result => _transfer?.Result ?? TransferResult.InProgress;

    public int ResponseCode => _transfer?.ResponseCode ?? 0;

    /// <summary>From 0 to 1, including earlier attempts.</summary>
    public float GetProgress() => _transfer?.Progress ?? 0;

    /// <summary>Whether it goes on where it stopped. A beginning that nobody wants any more is thrown away.</summary>
    public bool PopulateRequestHeader()
    {
        if (!File.Exists(WorkingPath))
        {
            return false;
        }
        if (ManifestManager.LocalManifest?.Contains(relativePath) == true)
        {
            _previousBytesReceived = new FileInfo(WorkingPath).Length;
            return _previousBytesReceived > 0;
        }
        persistentFolder.Delete(_working);
        return false;
    }

    /// <param name="hash">The hash that the file must have; empty if unknown.</param>
    /// <param name="patience">Seconds without any data after which it fails.</param>
    public void Send(string address, IReadOnlyDictionary<string, string> headers, string hash, float patience)
    {
        _startTime = Clock.Now;
        _transfer = Transfer.Start(new TransferOrder(address, persistentFolder, completedName) { Beginning = _working, Hash = hash, Headers = headers, IsRefused = IsError, Patience = TimeSpan.FromSeconds(patience) });
    }

    /// <summary>Keeps the part that has come.</summary>
    public void Abort() => _transfer?.Cancel();

    // Some file servers send an error as such a document with the status of a success.
    private static bool IsError(ReadOnlySpan<byte> beginning) => beginning.StartsWith("<?xml"u8) && beginning.IndexOf("<Error>"u8) >= 0;
}

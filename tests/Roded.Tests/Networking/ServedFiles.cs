#nullable enable
using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Globalization;
using System.Security.Cryptography;
using System.Threading;

namespace Roded.Tests.Networking;

/// <summary>Files as any web server gives them out: whole or from a place on, with a tag for each version. It can break off and lie.</summary>
public sealed class ServedFiles
{
    private int _breaksLeft = int.MaxValue;

    /// <summary>The files by their paths, with the first slash.</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = new();

    /// <summary>Bytes of each answer after which the connection breaks.</summary>
    public int BreaksAfter { get; set; } = int.MaxValue;

    /// <summary>How many more answers break.</summary>
    public int BreaksLeft { get => Volatile.Read(ref _breaksLeft); set => Volatile.Write(ref _breaksLeft, value); }

    /// <summary>The first bytes of answers that went on with a broken download.</summary>
    public ConcurrentQueue<int> WentOnFrom { get; } = new();

    public LocalServer.Answer Answer(LocalServer.Question question)
    {
        if (!Files.TryGetValue(question.Path, out var file))
        {
            return new("Not found", 404);
        }
        var tag = $"\"{Convert.ToHexStringLower(MD5.HashData(file))}\"";
        var headers = new Dictionary<string, string> { ["ETag"] = tag, ["Server"] = "Small" };
        var from = 0;
        if (question.Headers.Range.ToString() is { Length: > 0 } range && question.Headers.IfRange.ToString() is var wanted && (wanted.Length == 0 || wanted == tag))
        {
            from = int.Parse(range["bytes=".Length..].TrimEnd('-'), CultureInfo.InvariantCulture);
            if (from >= file.Length)
            {
                return new("", 416);
            }
            WentOnFrom.Enqueue(from);
            headers["Content-Range"] = $"bytes {from}-{file.Length - 1}/{file.Length}";
        }
        headers["Content-Length"] = (file.Length - from).ToString(CultureInfo.InvariantCulture);
        var isBroken = file.Length - from > BreaksAfter && Interlocked.Decrement(ref _breaksLeft) >= 0;
        return new("", from > 0 ? 206 : 200, IsBroken: isBroken) { Bytes = question.Method == "HEAD" ? default : file.AsMemory(from, isBroken ? BreaksAfter : file.Length - from), Headers = headers };
    }
}

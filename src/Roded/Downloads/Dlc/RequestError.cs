using System;
using System.Collections.Generic;
using System.Globalization;

namespace Roded.Downloads.Dlc;

[Flags]
public enum RequestErrorType
{
    None = 0,
    Unknown = 1,
    NoInternet = 2,
    Cancelled = 4,
    StorageFull = 8,
    MemoryFull = 16,
    InvalidPackName = 32,
    PackNotFoundLocally = 64,
    AppNotFound = 128,
    ServerConnectionError = 256,
    InvalidHash = 512,
}

/// <summary>Why a pack has not come: all that went wrong, in its order.</summary>
public sealed class RequestError
{
    private readonly List<string> _messages = [];

    public RequestError(RequestErrorType type, string message)
    {
        Type = type;
        AddMessage(message);
    }

    public RequestErrorType Type { get; set; }

    /// <summary>Each with its time.</summary>
    public IReadOnlyList<string> Messages => _messages;

    /// <summary>Adds an error to earlier ones, of which there may be none.</summary>
    internal static RequestError Add(RequestError before, RequestErrorType type, string message)
    {
        if (before is null)
        {
            return new RequestError(type, message);
        }
        before.Type |= type;
        before.AddMessage(message);
        return before;
    }

    public void AddMessage(string message)
    {
        if (!string.IsNullOrEmpty(message))
        {
            _messages.Add($"{DateTime.UtcNow.ToString(CultureInfo.InvariantCulture)} {message}");
        }
    }
}

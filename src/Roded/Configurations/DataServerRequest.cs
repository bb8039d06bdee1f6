using System;
using Engine.Objects;
using Roded.Json;

namespace Roded.Configurations;

public enum DataServerRequestError
{
    Unknown = -1,
    Ok = 0,
    NoInternet = 1,
    Duplicate = 2,
    Invalid = 3,
    ServerError = 4,
    VerificationError = 5,
}

public delegate void DataServerRequestCallback(DataServerRequest request);

/// <summary>A question for the document of one configuration, and its answer.</summary>
public sealed class DataServerRequest
{
    public event DataServerRequestCallback RequestCallback;

    public string Key { get; set; }

    /// <summary>What the server calls the content we have, so that it need not send the same again; or empty.</summary>
    public string Hash { get; set; } = "";

    /// <summary>The answer as a text, with its signature.</summary>
    public string Data { get; set; } = "";

    /// <summary>For whoever debugs.</summary>
    public string Name { get; set; } = "";

    /// <summary>The answer; null when there is none.</summary>
    public JsonFile ProcessedJsonFile { get; set; }

    public bool IsSent { get; set; }

    public bool IsCanceled { get; private set; }

    public bool IsGdprComplianceRequired { get; set; } = true;

    /// <summary>Keeps the answer for the next start.</summary>
    public bool WriteToDisk { get; set; }

    /// <summary>Somebody could not read the answer whole; it is not kept then.</summary>
    public bool IsRefused { get; set; }

    public bool DidError => ErrorType != DataServerRequestError.Ok;

    public string ErrorMessage { get; private set; } = "";

    public DataServerRequestError ErrorType { get; private set; }

    internal bool HasCallback => RequestCallback is not null;

    public void Send() => DataServerClient.Instance?.Request(this);

    /// <summary>Nobody waits for it any more.</summary>
    public void Cancel() => IsCanceled = true;

    public void Reset() => (IsSent, IsCanceled, IsRefused, ErrorMessage, ErrorType) = (false, false, false, "", DataServerRequestError.Ok);

    public void SetError(DataServerRequestError type, string message)
    {
        ErrorType = type;
        ErrorMessage = message;
    }

    /// <summary>Hands the outcome over; one that nobody listens to is done with.</summary>
    public void RequestComplete()
    {
        if (!DidError && Data.Length > 0)
        {
            ProcessedJsonFile = DataAsset.Create<JsonFile>();
            ProcessedJsonFile.FileKey = Key;
            ProcessedJsonFile.ParseFromString(Data);
        }
        if (HasCallback)
        {
            foreach (var callback in Delegate.EnumerateInvocationList(RequestCallback))
            {
                // One that fails must not keep the others waiting.
                Guard.Run(callback, this, static (callback, request) => callback(request));
            }
        }
        else
        {
            Cancel();
        }
    }

    /// <summary>Whoever waits for the other waits for this one from now on.</summary>
    internal void Join(DataServerRequest other) => RequestCallback += other.RequestCallback;
}

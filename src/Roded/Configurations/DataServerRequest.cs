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

    /// <summary>The server's name for the content that we have, so that it needn't send the same again; or empty.</summary>
    public string Hash { get; set; } = "";

    /// <summary>The answer as a text, with its signature.</summary>
    public string Data { get; set; } = "";

    /// <summary>A name for the log.</summary>
    public string Name { get; set; } = "";

    /// <summary>The answer; null when there is none.</summary>
    public JsonFile ProcessedJsonFile { get; set; }

    public bool IsSent { get; set; }

    public bool IsCanceled { get; private set; }

    public bool IsGdprComplianceRequired { get; set; } = true;

    /// <summary>Keeps the answer for the next start.</summary>
    public bool WriteToDisk { get; set; }

    /// <summary>Whether the answer couldn't be read. It isn't kept then.</summary>
    public bool IsRefused { get; set; }

    public bool DidError => ErrorType != DataServerRequestError.Ok;

    public string ErrorMessage { get; private set; } = "";

    public DataServerRequestError ErrorType { get; private set; }

    internal bool HasCallback => RequestCallback is not null;

    public void Send() => DataServerClient.Instance?.Request(this);

    /// <summary>Drops the request: its callback won't be called.</summary>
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
                // A callback that throws must not keep the others waiting.
                Guard.Run(callback, this, static (callback, request) => callback(request));
            }
        }
        else
        {
            Cancel();
        }
    }

    /// <summary>Takes over the callbacks of another request.</summary>
    internal void Join(DataServerRequest other) => RequestCallback += other.RequestCallback;
}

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

    /// <summary>The answer; null when there is none.</summary>
    public JsonFile ProcessedJsonFile { get; set; }

    public bool IsGdprComplianceRequired { get; set; } = true;

    public bool DidError => ErrorType != DataServerRequestError.Ok;

    public string ErrorMessage { get; private set; } = "";

    public DataServerRequestError ErrorType { get; private set; }

    public void SetError(DataServerRequestError type, string message)
    {
        ErrorType = type;
        ErrorMessage = message;
    }

    public void RequestComplete() => RequestCallback?.Invoke(this);
}

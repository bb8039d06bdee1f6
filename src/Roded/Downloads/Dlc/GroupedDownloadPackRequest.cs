using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Services;

namespace Roded.Downloads.Dlc;

/// <summary>Several packs that are asked for together, and are there together.</summary>
public sealed class GroupedDownloadPackRequest : IDownloadPackRequest
{
    private readonly List<IDownloadPackRequest> _requests = [];

    // A request that was refused before it began never gets a status.
    private readonly HashSet<string> _failed = [];

    public GroupedDownloadPackRequest(string[] packNames, bool fireStartTelemetryEvent)
    {
        PackName = string.Join(", ", packNames);
        FireStartTelemetryEvent = fireStartTelemetryEvent;
        if (CoreServices.Get<IDLCService>() is not { } service
            || !packNames.Any(name => service.GetDeliveryMode(name) == PackDeliveryMode.RodedDownload && !service.IsRodedDownloadPackDownloaded(name)))
        {
            return;
        }
        TelemetryData = new TelemetryData(PackName, TelemetryDataType.Pack);
        if (fireStartTelemetryEvent)
        {
            TelemetryData.LogStartEvent();
        }
        TelemetryData.StartTotalTime();
    }

    public event Action<IDownloadPackRequest> Succeeded;

    public event Action<string, RequestError> Failed;

    public event Action<IDownloadPackRequest> Updated;

    /// <summary>The names of all packs.</summary>
    public string PackName { get; }

    public RequestStatus Status { get; private set; }

    /// <summary>Null: each request has its own.</summary>
    public IReadOnlyList<PackPathData> BundlePaths => null;

    public RequestError Error { get; private set; }

    public float DownloadProgress { get; private set; }

    public ulong DownloadedBytes => (ulong)_requests.Sum(static request => (long)request.DownloadedBytes);

    public ulong TotalBytes => (ulong)_requests.Sum(static request => (long)request.TotalBytes);

    public TelemetryData TelemetryData { get; }

    public bool FireStartTelemetryEvent { get; set; }

    public IReadOnlyList<IDownloadPackRequest> Requests => _requests;

    public void AddPackRequest(IDownloadPackRequest request)
    {
        if (!_requests.Contains(request))
        {
            _requests.Add(request);
        }
    }

    public void RemovePackRequest(IDownloadPackRequest request) => _requests.Remove(request);

    public void DownloadAsync(
        Action<IDownloadPackRequest> succeeded, Action<string, RequestError> failed, Action<IDownloadPackRequest> updated, bool downloadIfMissing, bool displayErrorPopups)
        => Download(new PackCallbacks(succeeded, failed, updated), downloadIfMissing, displayErrorPopups, isSynchronous: false);

    public void DownloadSync(
        Action<IDownloadPackRequest> succeeded, Action<string, RequestError> failed, Action<IDownloadPackRequest> updated, bool downloadIfMissing, bool displayErrorPopups)
        => Download(new PackCallbacks(succeeded, failed, updated), downloadIfMissing, displayErrorPopups, isSynchronous: true);

    public void Cancel()
    {
        foreach (var request in _requests.ToArray())
        {
            request.Cancel();
        }
    }

    public void AddError(RequestErrorType type, string message) => Error = RequestError.Add(Error, type, message);

    /// <summary>Groups stand alone.</summary>
    public void AddParent(IDownloadPackRequest parent)
    {
    }

    /// <summary>Removes all listeners; the downloads go on.</summary>
    public void Dispose() => (Succeeded, Failed, Updated) = (null, null, null);

    public void OnPackDownloadUpdated(IDownloadPackRequest request)
    {
        DownloadProgress = _requests.Average(static child => child.DownloadProgress);
        Guard.Raise(Updated, this);
    }

    public void OnPackDownloadSucceeded(IDownloadPackRequest request)
    {
        AddTelemetry(request);
        TryEnd();
    }

    public void OnPackDownloadFailed(string packName, RequestError error)
    {
        _failed.Add(packName);
        AddTelemetry(_requests.Find(request => request.PackName == packName));
        AddError(error.Type, "");
        foreach (var message in error.Messages)
        {
            Error.AddMessage(message);
        }
        TryEnd();
    }

    internal void Begin() => Status = RequestStatus.InProgress;

    private void Download(PackCallbacks callbacks, bool downloadIfMissing, bool displayErrorPopups, bool isSynchronous)
    {
        Begin();
        _requests.ForEach(request => callbacks.Start(request, downloadIfMissing, displayErrorPopups, isSynchronous));
    }

    private void AddTelemetry(IDownloadPackRequest request)
    {
        if (request?.TelemetryData is { } telemetry)
        {
            TelemetryData?.AddChild(telemetry);
        }
    }

    private void TryEnd()
    {
        if (Status != RequestStatus.InProgress || !_requests.TrueForAll(request => request.Status is RequestStatus.Success or RequestStatus.Failure || _failed.Contains(request.PackName)))
        {
            return;
        }
        var isGood = Error is null;
        Status = isGood ? RequestStatus.Success : RequestStatus.Failure;
        if (TelemetryData is { } telemetry)
        {
            if (isGood)
            {
                telemetry.SetResult("Success");
            }
            else
            {
                telemetry.SetResult(Error.Type);
            }
            telemetry.ErrorMessage = isGood ? "" : string.Join(". ", Error.Messages);
            telemetry.EndTotalTime();
            if (telemetry.HasDownloadData || telemetry.HasErrorData)
            {
                telemetry.LogCompleteEvent();
            }
        }
        if (isGood)
        {
            Guard.Raise(Succeeded, this);
        }
        else
        {
            Guard.Raise(Failed, PackName, Error);
        }
    }
}

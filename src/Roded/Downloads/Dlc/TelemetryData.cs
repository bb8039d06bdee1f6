using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;
using Roded.Analytics;
using Roded.Ntp;

namespace Roded.Downloads.Dlc;

public enum TelemetryDataType
{
    None = 0,
    Pack = 1,
    Bundle = 2,
}

/// <summary>Telemetry for the download of a pack, of a bundle, or of several packs. Unknown values are -1.</summary>
public sealed class TelemetryData(string name, TelemetryDataType type)
{
    private const string Unknown = "N/A";

    private readonly List<TelemetryData> _children = [];

    private string _result = "";
    private bool _isTimeRunning;
    private DateTime _start;
    private int _speed = -1;
    private int _totalTime = -1;

    public string Name { get; } = name;

    public string ErrorMessage { get; set; }

    /// <summary>The message that the player has seen.</summary>
    public string DisplayedErrorMessage { get; set; }

    public long ResponseCode { get; set; } = -1;

    /// <summary>In thousands of bytes.</summary>
    public int Size { get; set; } = -1;

    public bool HasDownloadData => Size != -1 || _speed != -1 || ChildrenSize != -1 || ChildrenSpeed != -1;

    public bool HasErrorData => !string.IsNullOrWhiteSpace(_result) && !string.IsNullOrWhiteSpace(ErrorMessage);

    private int ChildrenSize => Known(static child => child.Size != -1 ? child.Size : child.ChildrenSize) is { Length: > 0 } sizes ? sizes.Sum() : -1;

    private int ChildrenSpeed => Known(static child => child.GetKbPerSecond() is var speed and not -1 ? speed : child.ChildrenSpeed) is { Length: > 0 } speeds ? speeds.Sum() / speeds.Length : -1;

    private int LongestTime => _children.Select(static child => child.LongestTime).Append(_totalTime).Max();

    public void StartTotalTime() => (_isTimeRunning, _start) = (true, ValidatedTime.UtcTime);

    public void EndTotalTime()
    {
        if (_isTimeRunning)
        {
            _totalTime = Elapsed;
            _speed = GetKbPerSecond();
            _isTimeRunning = false;
        }
    }

    public void SetResult(string result) => _result = result;

    /// <summary>Of several errors, a missing connection to the internet counts most.</summary>
    public void SetResult(RequestErrorType type)
        => SetResult((BitOperations.PopCount((uint)type) <= 1 ? type : type.HasFlag(RequestErrorType.NoInternet) ? RequestErrorType.NoInternet : RequestErrorType.Unknown).ToString());

    public void AddChild(TelemetryData child)
    {
        if (!_children.Contains(child))
        {
            _children.Add(child);
        }
    }

    /// <summary>Null when there is none of that name.</summary>
    public TelemetryData GetChild(string bundleName)
    {
        ArgumentException.ThrowIfNullOrWhiteSpace(bundleName);
        return _children.Find(child => child.Name == bundleName);
    }

    public int GetKbPerSecond()
    {
        var duration = _totalTime != -1 || !_isTimeRunning ? _totalTime : Elapsed;
        return duration == -1 || Size == -1 ? -1 : (int)(Size / (Math.Max(duration, 1) / 1000d));
    }

    public void LogStartEvent()
    {
        if (type != TelemetryDataType.None)
        {
            RodedTelemetry.LogEvent($"StartDLC{type}", new Dictionary<string, string> { ["pack_name"] = Name }, ignoreWhitelist: false);
        }
    }

    public void LogCompleteEvent()
    {
        if (type != TelemetryDataType.None)
        {
            RodedTelemetry.LogEvent($"CompleteDLC{type}", ToEventProperty(), ignoreWhitelist: false);
        }
    }

    public Dictionary<string, string> ToEventProperty() => new()
    {
        ["pack_name"] = Name,
        ["result"] = Text(_result),
        ["error_message"] = Text(ErrorMessage),
        ["response_code"] = Text(ResponseCode),
        ["KB_size"] = Text(Size != -1 ? Size : ChildrenSize),
        ["KB_speed"] = Text(_speed != -1 ? _speed : ChildrenSpeed),
        ["total_duration"] = Text(LongestTime),
        ["error_message_displayed"] = Text(_children.Select(static child => child.DisplayedErrorMessage).Prepend(DisplayedErrorMessage).FirstOrDefault(static message => !string.IsNullOrWhiteSpace(message))),
    };

    private static string Text(string value) => string.IsNullOrWhiteSpace(value) ? Unknown : value;

    private static string Text(long value) => value == -1 ? Unknown : value.ToString(CultureInfo.InvariantCulture);

    private int Elapsed => (int)(ValidatedTime.UtcTime - _start).TotalMilliseconds;

    private int[] Known(Func<TelemetryData, int> value) => [.. _children.Select(value).Where(static number => number != -1)];
}

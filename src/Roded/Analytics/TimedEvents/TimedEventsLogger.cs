/*
 * Appends one quoted, comma-separated line per finished measurement to a file among the user's
 * files. LogEvent checks the switch and the file name, then AppendToLogFile builds the line and
 * writes it. File errors end there and don't reach the caller.
 */
using System;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine.Device;

namespace Roded.Analytics.TimedEvents;

/// <summary>Writes each finished measurement as a line of a table.</summary>
public sealed class TimedEventsLogger(string fileName = "TimedTelemetryEvents.csv")
{
    /// <summary>
    /// Replaces another extension or adds the missing one. A null or empty name stays as it is, and
    /// LogEvent then writes nothing.
    /// </summary>
    private readonly string _logFileName = Path.ChangeExtension(fileName, ".csv");

    // 0 for any number.
    private readonly int _maxLogLineCount;

    public bool IsEnabled { get; set; } = true;

    public string LogFilePath => UserFiles.PathOf(_logFileName);

    public void LogEvent(TelemetryTimer timer)
    {
        if (IsEnabled && !string.IsNullOrEmpty(_logFileName))
        {
            AppendToLogFile(LogFilePath, timer);
        }
    }

    /// <summary>
    /// Logging can go on afterwards, since appending creates a missing file.
    /// </summary>
    public void DeleteLogFile() => UserFiles.Delete(_logFileName);

    private void AppendToLogFile(string path, TelemetryTimer timer)
    {
        if (timer is null || string.IsNullOrEmpty(path) || UserFiles.IsReadOnly)
        {
            return;
        }
        try
        {
            if (_maxLogLineCount > 0 && File.Exists(path) && File.ReadAllLines(path) is var lines && lines.Length >= _maxLogLineCount)
            {
                File.WriteAllLines(path, lines.TakeLast(_maxLogLineCount - 1));
            }
            // Read once for both columns, or the date and the time could come from different sides
            // of midnight.
            var now = DateTime.Now;
            // All fields are quoted, so a comma within the parameters doesn't begin a new column.
            // A null field becomes an empty pair of quotation marks.
            string[] fields =
            [
                now.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture), now.ToString("hh:mm:ss", CultureInfo.InvariantCulture), timer.EventName,
                timer.AccumulatedTime.ToString(CultureInfo.InvariantCulture), timer.EventId, timer.ParametersString,
            ];
            // A quotation mark inside a field is written twice.
            File.AppendAllText(path, string.Join(',', fields.Select(static field => $"\"{field?.Replace("\"", "\"\"", StringComparison.Ordinal)}\"")) + "\n");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // The table is a help for developers; the game goes on without it.
        }
    }
}

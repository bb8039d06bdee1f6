using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Roded.Analytics;
using Roded.Debugging;
using Roded.Networking;

namespace Roded.Saving.Cloud;

/// <summary>Why a question to the account server has failed.</summary>
public sealed record CloudRequestError(string ErrorMessage, WebRequestResult Result, int ResponseCode = -1, TableKey TableKeyUsed = null);

/// <summary>The requests to the account server: for the player's id, and for saved values.</summary>
public static class CloudRequest
{
    private const string Tag = "CloudSaving";
    private const int LongestId = 128;

    // No player has a tenth of that, and the game would stand still over a longer one.
    private const int LongestTable = 256 << 10;

    /// <summary>Answers the player's public id; empty when the server knows none and gives none out.</summary>
    public static void Validate(string url, string userId, string privateId, string accountTableName, bool canAssignNewId, Action<string> completed, Action<CloudRequestError> error)
    {
        if (string.IsNullOrEmpty(userId) && !canAssignNewId)
        {
            completed?.Invoke("");
            return;
        }
        GetWebRequest(url, userId, $"&privateId={Escape(privateId)}&accountTable={Escape(accountTableName)}&canAssignNewId={canAssignNewId}", "validate", answer =>
        {
            // A network that wants its own page to be seen first answers everything with that page.
            var id = answer.Text.Trim();
            if (id.Length <= LongestId && id.All(static letter => char.IsAsciiLetterOrDigit(letter) || "-_.:|=".Contains(letter)))
            {
                completed?.Invoke(id);
            }
            else
            {
                error?.Invoke(new CloudRequestError("The server sent back no id.", WebRequestResult.DataProcessingError, 0));
            }
        }, error);
    }

    /// <summary>Reads a table's values from the server. Without keys, all of them.</summary>
    public static void Read(string url, string userId, TableKey tableKey, Action<TableKey> completed, Action<CloudRequestError> error)
        => PutWebRequest(url, userId, "", "", "read", tableKey, completed, error);

    public static void Update(string url, string userId, string privateId, string accountTableName, TableKey tableKey, Action<TableKey> completed, Action<CloudRequestError> error)
        => PutWebRequest(url, userId, privateId, accountTableName, "update", tableKey, completed, error);

    public static void DoesIdExist(string url, string userId, string tableName, Action<bool> completed, Action<CloudRequestError> error, bool consistentRead = false)
    {
        if (string.IsNullOrEmpty(userId))
        {
            Refuse("Invalid userId used when performing the CloudRequest.DoesIdExist operation.", error);
            return;
        }
        if (completed is null)
        {
            Refuse("Invalid completed callback used when performing the CloudRequest.DoesIdExist operation. You must listen for a response from the server.", error);
            return;
        }
        GetWebRequest(url, userId, $"&accountTable={Escape(tableName)}&consistentRead={consistentRead}", "doesidexist", answer =>
        {
            if (bool.TryParse(answer.Text, out var exists))
            {
                completed(exists);
            }
            else
            {
                Refuse("The server is not returning a valid response when performing the CloudRequest.DoesIdExist operation. Server sent back: " + Describe(answer), error, WebRequestResult.DataProcessingError);
            }
        }, error);
    }

    /// <summary>Deletes everything that the server has of this player. Only the server's own answer counts as a yes, not a page that a network shows instead.</summary>
    public static void Delete(string url, string userId, string privateId, string accountTableName, Action completed, Action<CloudRequestError> error)
        => GetWebRequest(url, userId, $"&privateId={Escape(privateId)}&accountTable={Escape(accountTableName)}", "delete", answer =>
        {
            if (answer.Text.AsSpan().TrimStart().StartsWith("<"))
            {
                error?.Invoke(new CloudRequestError("The server sent back a page.", WebRequestResult.DataProcessingError, 0));
            }
            else
            {
                completed();
            }
        }, error);

    /// <summary>Texts travel as the Base64 of their UTF-8 bytes; null when it is none.</summary>
    public static string DeserializeByteString(string byteStr)
    {
        var bytes = new byte[byteStr.Length];
        return Convert.TryFromBase64String(byteStr, bytes, out var length) ? Encoding.UTF8.GetString(bytes, 0, length) : null;
    }

    // Never the answer itself: the log goes into crash reports, and this may hold a child's values.
    private static string Describe(WebRequest answer) => $"{answer.Bytes.Length} bytes";

    private static void Refuse(string message, Action<CloudRequestError> error, WebRequestResult result = WebRequestResult.ConnectionError)
    {
        Devorni.LogError(message);
        error?.Invoke(new CloudRequestError(message, result, 0));
    }

    private static void GetWebRequest(string url, string userId, string customParameters, string operation, Action<WebRequest> completed, Action<CloudRequestError> error)
    {
        var start = Clock.RealTime;
        WebRequest.Get($"{url}?userId={Escape(userId)}&operation={operation}{customParameters}", answer => Finish(answer, start, operation, null, completed, error));
    }

    private static void PutWebRequest(
        string url, string userId, string privateId, string accountTableName, string operation, TableKey tableKey, Action<TableKey> completed, Action<CloudRequestError> error)
    {
        var start = Clock.RealTime;
        var body = new JsonObject
        {
            ["operation"] = operation,
            ["userId"] = userId,
            ["privateId"] = privateId,
            ["accountTable"] = accountTableName,
            ["tableName"] = tableKey.TableName,
            ["content"] = Write(tableKey, hasValues: operation == "update").ToJsonString(),
        };
        WebRequest.Put(url, body.ToJsonString(), answer => Finish(answer, start, operation, tableKey, answer =>
        {
            var table = answer.Bytes.Length <= LongestTable ? Read(answer.Text, operation) : null;
            if (table is null)
            {
                Devorni.LogError(Tag, "Server received table key data is unable to be deserialized. Raw data is: " + Describe(answer));
            }
            // Values of another table aren't this player's.
            if (table?.TableName == tableKey.TableName)
            {
                completed?.Invoke(table);
            }
            else
            {
                error?.Invoke(new CloudRequestError("Server received table key data is unable to be deserialized.", WebRequestResult.DataProcessingError, 0, tableKey));
            }
        }, error));
    }

    private static void Finish(WebRequest answer, double start, string operation, TableKey tableKey, Action<WebRequest> completed, Action<CloudRequestError> error)
    {
        SendOperationTelemetry(Clock.RealTime - start, operation, answer.Result == WebRequestResult.Success);
        if (answer.Result == WebRequestResult.Success)
        {
            completed(answer);
        }
        else
        {
            error?.Invoke(new CloudRequestError(answer.Error, answer.Result, answer.ResponseCode, tableKey));
        }
    }

    private static void SendOperationTelemetry(double duration, string operation, bool isSuccess)
        => RodedTelemetry.LogEvent("CloudSavingOperation", new Dictionary<string, string>
        {
            ["duration"] = duration.ToString(CultureInfo.InvariantCulture), ["operation"] = operation, ["success"] = isSuccess.ToString(),
        }, ignoreWhitelist: false);

    private static JsonObject Write(TableKey tableKey, bool hasValues) => new()
    {
        ["TableName"] = tableKey.TableName,
        ["SaveKeys"] = new JsonArray([.. tableKey.SaveKeys.Where(static key => !key.IsWildcard).Select(key => Write(key, hasValues))]),
    };

    private static JsonNode Write(KeyValue key, bool hasValue) => new JsonObject
    {
        ["KeyName"] = key.KeyName,
        ["Type"] = key.Type,
        ["Value"] = (key.Type, hasValue) switch
        {
            (KeyValue.StringType, true) => Convert.ToBase64String(Encoding.UTF8.GetBytes(key.Value ?? "")),
            (KeyValue.StringType, false) => "",
            (KeyValue.IntType, false) => 0,
            (KeyValue.FloatType, false) => 0f,
            _ => key.Value,
        },
        ["IsEncrypted"] = key.IsEncrypted,
        ["ForceSend"] = key.ForceSend,
        ["CancelRead"] = key.CancelRead,
        ["Undeclared"] = key.Undeclared,
        ["IsWildcard"] = key.IsWildcard,
        ["CanBeUploaded"] = key.CanBeUploaded,
        ["HasICloudPair"] = key.HasICloudPair,
    };

    // Null when it is no table, or one with more keys than the game can have.
    private static TableKey Read(string json, string operation)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            var root = document.RootElement;
            if (root.ValueKind != JsonValueKind.Object)
            {
                return null;
            }
            var table = new TableKey { TableName = Text(root, nameof(TableKey.TableName), "") };
            if (root.TryGetProperty(nameof(TableKey.SaveKeys), out var keys) && keys.ValueKind == JsonValueKind.Array)
            {
                table.SaveKeys.AddRange(keys.EnumerateArray().Where(static key => key.ValueKind == JsonValueKind.Object).Select(Read));
            }
            foreach (var key in table.SaveKeys.FindAll(static key => key.Value is null))
            {
                Devorni.LogWarning(Tag, $"-CloudSaving- The operation '{operation}' was processed with an invalid type for key: {key.KeyName} and its type: {key.Type}");
                table.SaveKeys.Remove(key);
            }
            return table.SaveKeys.Count <= TableKey.MostKeys ? table : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static KeyValue Read(JsonElement from)
    {
        var key = new KeyValue { KeyName = Text(from, nameof(KeyValue.KeyName), ""), Type = Text(from, nameof(KeyValue.Type), KeyValue.IntType), Value = Text(from, nameof(KeyValue.Value), null) };
        if (key is { Type: KeyValue.StringType, Value: { } text })
        {
            key.Value = DeserializeByteString(text);
        }
        return key;
    }

    private static string Text(JsonElement from, string name, string fallback) => !from.TryGetProperty(name, out var value) ? fallback : value.ValueKind switch
    {
        JsonValueKind.String => value.GetString(),
        JsonValueKind.Number => value.GetRawText(),
        _ => fallback,
    };

    private static string Escape(string text) => Uri.EscapeDataString(text ?? "");
}

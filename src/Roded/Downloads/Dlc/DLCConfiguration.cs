using System;
using System.Collections.Generic;
using System.Linq;
using System.Runtime.Serialization;
using System.Text;
using Newtonsoft.Json;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace Roded.Downloads.Dlc;

/// <summary>Which packs of content there are, how each reaches the device, and where those to be fetched lie.</summary>
public sealed class DLCConfiguration : FilterableConfiguration
{
    private Data _data = new();

    public override string Key => "DLCPacks";

    public string[] GetAllPackNames() => [.. _data.DLCPacks.Keys];

    /// <summary>In bytes; 0 for an unknown pack.</summary>
    public ulong GetPackSize(string packName) => Find(packName)?.ByteSize ?? 0;

    public PackDeliveryMode GetDeliveryMode(string packName)
    {
        ArgumentNullException.ThrowIfNull(packName);
        return Find(packName)?.GoogleDeliveryMode ?? throw new ArgumentException($"The DLC pack '{packName}' was not found.");
    }

    /// <summary>For loaders that can read a pack beside the game. The game's own opens every pack at once, whatever this says.</summary>
    public bool IsPackSynchronous(string packName) => Find(packName)?.IsSynchronous ?? false;

    /// <summary>For loaders that can wait for a download. The game's own always goes on meanwhile.</summary>
    public bool IsPackDownloadSynchronous(string packName) => Find(packName)?.IsDownloadSynchronous ?? false;

    /// <summary>The names of a pack's contents. Upper and lower case don't matter.</summary>
    public IReadOnlyList<string> GetPackContents(string packName)
        => [.. _data.DLCPacks.FirstOrDefault(pack => AreSame(pack.Key, packName)).Value?.Contents.Keys ?? Enumerable.Empty<string>()];

    /// <summary>The first pack that has it, or an empty text.</summary>
    public string GetPackName(string contentName)
        => _data.DLCPacks.FirstOrDefault(pack => pack.Value.Contents.Keys.Any(name => AreSame(name, contentName))).Key ?? "";

    /// <summary>{0} stands for the game's short code. Null when there is no server.</summary>
    public string GetDownloadHost() => _data.DownloadHosts.GetValueOrDefault("google") ?? _data.DownloadHosts.GetValueOrDefault("default");

    public string GetDownloadApiKey() => _data.GoogleDownloadApiKey;

    public bool GetUseIpValidation() => _data.UseIpValidation;

    /// <summary>-1 leaves it to <see cref="DLCSettings"/>.</summary>
    public int GetConcurrentWebRequestLimit() => _data.ConcurrentWebRequestLimit;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file))
        {
            throw new ArgumentException("There is no document.", "jsonFile");
        }
        var data = PackJson.Read<Data>(Encoding.UTF8.GetBytes(file.ToJson(sortKeysAlphabetically: false)));
        if (data.DLCPacks.Any(static pack => pack.Value?.Contents is null))
        {
            throw new JsonSerializationException("A pack without contents is none.");
        }
        _data = data;
    }

    private static bool AreSame(string name, string other) => string.Equals(name, other, StringComparison.InvariantCultureIgnoreCase);

    private Data.DLCPack Find(string packName) => packName is null ? null : _data.DLCPacks.GetValueOrDefault(packName);

    [Serializable, DataContract]
    public sealed class Data
    {
        [DataMember]
        public Dictionary<string, DLCPack> DLCPacks { get; set; } = [];

        /// <summary>By platform: "google" before "default". The game comes without any.</summary>
        [DataMember]
        public Dictionary<string, string> DownloadHosts { get; set; } = [];

        [DataMember]
        public bool UseIpValidation { get; set; }

        [DataMember]
        public string IosDownloadApiKey { get; set; }

        [DataMember]
        public string GoogleDownloadApiKey { get; set; }

        [DataMember]
        public string AmazonDownloadApiKey { get; set; }

        [DataMember]
        public int ConcurrentWebRequestLimit { get; set; } = -1;

        [Serializable, DataContract]
        public sealed class DLCPack
        {
            public DLCPack()
            {
            }

            public DLCPack(PackDeliveryMode iOSDeliveryMode, PackDeliveryMode googleDeliveryMode, PackDeliveryMode amazonDeliveryMode, Dictionary<string, string> contents, bool isSynchronous, bool isDownloadSynchronous, ulong byteSize = 0)
            {
                (this.iOSDeliveryMode, GoogleDeliveryMode, AmazonDeliveryMode) = (iOSDeliveryMode, googleDeliveryMode, amazonDeliveryMode);
                (Contents, IsSynchronous, IsDownloadSynchronous, ByteSize) = (contents, isSynchronous, isDownloadSynchronous, byteSize);
            }

            [DataMember]
            public PackDeliveryMode iOSDeliveryMode { get; set; } = PackDeliveryMode.Required;

            [DataMember]
            public PackDeliveryMode GoogleDeliveryMode { get; set; } = PackDeliveryMode.Required;

            [DataMember]
            public PackDeliveryMode AmazonDeliveryMode { get; set; } = PackDeliveryMode.Required;

            /// <summary>The contents of the pack, each with the folder of its files.</summary>
            [DataMember]
            public Dictionary<string, string> Contents { get; set; } = [];

            [DataMember]
            public ulong ByteSize { get; set; }

            [DataMember]
            public bool IsSynchronous { get; set; }

            [DataMember]
            public bool IsDownloadSynchronous { get; set; }
        }
    }
}

using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Text;
using Engine;
using Engine.Device;
using Engine.Objects;
using Engine.Tests.Device;
using Roded.Ntp;
using Roded.Saving;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.Tests.Saves;

/// <summary>
/// The saves of a town that was played in, as the first versions wrote them, and what is left of them when a disk damages them.
/// </summary>
public sealed class DamagedSavesTests : GameTest
{
    private const string Treats = "HarborValeTreatsNum_Treats";
    private const string Secret = "ABTestIsUserNew";

    private readonly MemoryDisk _disk = new();

    public DamagedSavesTests()
    {
        UserFiles.Finish();
        UserFiles.Disk = _disk;
        var assembly = GetType().Assembly;
        Write("Settings/Saving.asset.json", Encoding.UTF8.GetString(ReadResource("Saving.asset.json")));
        foreach (var name in assembly.GetManifestResourceNames().Where(static name => name.StartsWith("Town/", StringComparison.Ordinal)))
        {
            _disk.Files[name["Town/".Length..]] = ReadResource(name);
        }
        Restart();
        // Since then a night has passed, after which everything begins anew.
        Preferences.SetText(SandboxSaveService.LAST_NIGHTLY_RESET_TIME_KEY, ValidatedTime.LocalTime.ToString(CultureInfo.InvariantCulture));
        Preferences.DeleteAll(static key => !key.EndsWith("ResetStartTime", StringComparison.Ordinal));

        byte[] ReadResource(string name)
        {
            using var stream = assembly.GetManifestResourceStream(name);
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    [Fact]
    public void What_the_first_versions_saved_is_still_there()
    {
        Assert.Equal((4, 1), (Preferences.GetInt(Treats), OpenSigned().Load(Secret, 0)));
        var town = OpenTown();
        Assert.Equal(8, Enumerable.Range(1, 12).Count(number => town.GetSaveData($"square-treat-{number}", Location.Spirehold)?["Cl"] is true));
        Assert.NotNull(town.GetSaveData("letter-box-frog", Location.Spirehold)["SavedState"]);
        Assert.Equal(3, ((List<float>)BinaryUtility.ReadBinary("SaveFiles/CharacterSaveFile.dat")["WorldPositionDORVO"]).Count);
        town.Dispose();
        Assert.Empty(Complaints);
    }

    [Fact]
    public void What_the_first_versions_saved_keeps_no_town_from_opening_however_damaged_it_is()
    {
        // Nothing in it tells of every damage, so it may read otherwise than it was.
        var whole = _disk.Copy();
        EngineLog.Current = new Log();
        var bytes = whole["SpireholdSave.dat"];
        for (var bit = 0; bit < bytes.Length * 8; bit++)
        {
            _disk.Restore(whole);
            _disk.Files["SpireholdSave.dat"] = [.. bytes];
            _disk.Files["SpireholdSave.dat"][bit / 8] ^= (byte)(1 << (bit % 8));
            Assert.NotNull(BinaryUtility.ReadBinary("SpireholdSave.dat"));
        }
    }

    [Fact]
    public void No_flipped_bit_and_no_cut_costs_more_than_the_newest_changes()
    {
        PlayOn();
        PlayOn();
        var whole = _disk.Copy();
        Assert.Equal(6, Preferences.GetInt(Treats));
        var log = new Log();
        EngineLog.Current = log;
        foreach (var (name, bytes) in whole)
        {
            // Nothing waits for being played with: the next start reads it.
            Action look = name switch
            {
                _ when name.EndsWith(".dat", StringComparison.Ordinal) => () => Assert.InRange((int)BinaryUtility.ReadBinary(name)["Visits"], 1, 2),
                _ when name.StartsWith("preferences", StringComparison.Ordinal) => static () => Assert.Equal(6, Preferences.GetInt(Treats)),
                _ when name.StartsWith("device-id", StringComparison.Ordinal) || name.StartsWith("SaveManager", StringComparison.Ordinal) => static () => Assert.Equal(2, OpenSigned().Load(Secret, 0)),
                _ => null,
            };
            if (look is null)
            {
                continue;
            }
            // What is asked only when another file is damaged need not be gone through bit by bit.
            var isCopy = name.Contains("copy", StringComparison.Ordinal) || name.EndsWith("backup", StringComparison.Ordinal) || name.EndsWith(UserFiles.BeforeEnding, StringComparison.Ordinal);
            // The longest one takes as long as all others together, so there each seventh has to do.
            var step = bytes.Length > 4000 ? 7 : 1;
            for (var bit = 0; bit < (isCopy ? 0 : bytes.Length * 8); bit += step)
            {
                var damaged = (byte[])bytes.Clone();
                damaged[bit / 8] ^= (byte)(1 << (bit % 8));
                Try(name, damaged, $"bit {bit}", look);
            }
            for (var length = 0; length < bytes.Length; length += step)
            {
                Try(name, bytes[..length], $"cut at {length}", look);
            }
        }

        void Try(string name, byte[] damaged, string what, Action look)
        {
            _disk.Restore(whole);
            _disk.Files[name] = damaged;
            log.Lines.Clear();
            Restart();
            try
            {
                look();
                Assert.InRange(log.Lines.Count, 0, 1);
            }
            catch (Exception exception)
            {
                throw new InvalidOperationException($"{name}, {what}: {string.Join('\n', log.Lines)}", exception);
            }
        }
    }

    public override void Dispose()
    {
        EngineLog.Current = EngineLog.Default;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    // Everything is touched once more, and written.
    private void PlayOn()
    {
        Preferences.Save();
        Restart();
        var town = OpenTown();
        foreach (var name in _disk.Files.Keys.Where(static name => name.EndsWith(".dat", StringComparison.Ordinal)).ToArray())
        {
            var table = BinaryUtility.ReadBinary(name);
            table["Visits"] = (table["Visits"] as int? ?? 0) + 1;
            BinaryUtility.WriteBinary(name, table);
        }
        Preferences.SetInt(Treats, Preferences.GetInt(Treats) + 1);
        var signed = OpenSigned();
        signed.Save(Secret, 2, true);
        Engine.Device.Saves.WriteNow();
        town.Dispose();
    }

    private static SandboxSaveService OpenTown()
    {
        var saves = Make<SandboxSaveService>();
        Locator.Set(saves);
        saves.Initialize();
        return saves;
    }

    private static SaveManager OpenSigned()
    {
        if (SaveManager.Existing is { } old)
        {
            Life.DestroyNow(old.SceneObject);
        }
        var saves = SaveManager.Instance;
        saves.AddEncryptedKey(Secret);
        return saves;
    }

    private static void Restart()
    {
        UserFiles.Finish();
        Preferences.Reset();
        DeviceFacts.Reset();
    }

    // The console would take longer than the game.
    private sealed class Log : ILogSink
    {
        public List<string> Lines { get; } = [];

        public void Write(LogType type, string tag, string message, object context) => Lines.Add(message);

        public void WriteException(Exception exception, object context) => Lines.Add(exception.ToString());
    }
}

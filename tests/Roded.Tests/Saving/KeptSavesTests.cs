using System;
using System.Diagnostics;
using System.IO;
using System.Threading;
using Engine;
using Engine.Device;
using Roded.Saving;
using Roded.Saving.FileStorage;
using Roded.Types;

namespace Roded.Tests.Saving;

/// <summary>Saves outlive a game that is killed, a full disk and files that are of no use.</summary>
public sealed class KeptSavesTests : IDisposable
{
    private const string Secret = "Treats";
    private const string FileName = "SaveManager/appSaveFile.ssf";
    private const string BackupName = "SaveManager/appSaveFile.ssfbackup";

    private readonly string _folder = Directory.CreateTempSubdirectory("save-test-").FullName;

    public void Dispose()
    {
        UserFiles.BeforeStep = null;
        App.End();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void WithoutAnyGoodFileValuesAreStillKept()
    {
        Play(static saves => SaveBoth(saves, 7));
        Edit(FileName);
        Edit(BackupName);
        Play(static saves =>
        {
            Assert.False(saves.ContainsEncryptedKey(Secret));
            SaveBoth(saves, 9);
            saves.Save("Plain", 9, true);
            saves.Reset();
            Assert.Equal((9, 0), (saves.Load(Secret, 0), saves.Load("Plain", 0)));
        });
        Play(static saves => Assert.Equal(9, saves.Load(Secret, 0)));
        // They come back into the file as soon as there can be one.
        File.Delete(Path.Combine(_folder, FileName));
        File.Delete(Path.Combine(_folder, BackupName));
        Play(static saves => Assert.Equal(9, saves.Load(Secret, 0)));
        Play(static saves => Assert.True(saves.ContainsEncryptedKey(Secret)));
    }

    [Fact]
    public void AFullDiskLeavesTheLastStateAndIsTriedAgain()
    {
        Play(static saves => SaveBoth(saves, 1));
        Play(static saves =>
        {
            UserFiles.BeforeStep = static step => throw new IOException("No space left on device");
            SaveBoth(saves, 2);
            UserFiles.BeforeStep = null;
            App.RunFrame(1);
            App.RunFrame(11);
        }, isKilled: true);
        Play(static saves => Assert.Equal(2, saves.Load(Secret, 0)));
    }

    [Theory]
    [InlineData("device-id", true)]
    [InlineData("device-id", false)]
    [InlineData(FileName, true)]
    [InlineData(FileName, false)]
    public void ALostFileCostsNothingEvenOnAFullDisk(string name, bool isFull)
    {
        Play(static saves => SaveBoth(saves, 7));
        File.Delete(Path.Combine(_folder, name));
        UserFiles.BeforeStep = isFull ? static _ => throw new IOException("No space left on device") : null;
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void AFirstStartOnAFullDiskIsRemembered()
    {
        UserFiles.BeforeStep = static _ => throw new IOException("No space left on device");
        Play(static saves =>
        {
            UserFiles.BeforeStep = null;
            SaveBoth(saves, 7);
        });
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void FilesThatCantBeReadForAWhileAreLeftAlone()
    {
        Play(static saves => SaveBoth(saves, 7));
        using (Hold(FileName))
        using (Hold(BackupName))
        {
            Play(static saves => SaveBoth(saves, saves.Load(Secret, 0) + 1));
        }
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void ADamagedBackupDoesNotReplaceAFileThatCantBeReadForAWhile()
    {
        Play(static saves => SaveBoth(saves, 7));
        File.WriteAllText(Path.Combine(_folder, BackupName), "{ \"Signed\": ");
        using (Hold(FileName))
        {
            Play(static saves => SaveBoth(saves, saves.Load(Secret, 0) + 1));
        }
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void WhatIsPlayedOnFromTheBackupIsNewerThanTheFile()
    {
        Play(static saves => SaveBoth(saves, 7));
        var hold = Hold(FileName);
        // Some systems don't let a held file be replaced either.
        UserFiles.BeforeStep = static _ => throw new IOException("It is held.");
        Play(saves =>
        {
            hold.Dispose();
            UserFiles.BeforeStep = null;
            SaveBoth(saves, saves.Load(Secret, 0) + 1);
        });
        Play(static saves => Assert.Equal(8, saves.Load(Secret, 0)));
    }

    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 8)]
    public void PreferencesThatCantBeReadForAWhileAreLeftAlone(bool isFreedInTime, int plays)
    {
        Play(static _ => Preferences.SetInt("Apples", 7));
        var holds = new[] { Hold("preferences.json"), Hold("preferences.copy.json") };
        Play(_ =>
        {
            Preferences.SetInt("Apples", Preferences.GetInt("Apples") + 1);
            Preferences.SetInt("Plays", 8);
            Assert.False(Preferences.Save());
            if (isFreedInTime)
            {
                Array.ForEach(holds, static hold => hold.Dispose());
            }
        });
        Array.ForEach(holds, static hold => hold.Dispose());
        Play(_ => Assert.Equal((7, plays), (Preferences.GetInt("Apples"), Preferences.GetInt("Plays", 7))));
    }

    [Fact]
    public void ASlowDiskDoesNotHoldUpTheGame()
    {
        using var disk = new ManualResetEventSlim();
        Play(saves =>
        {
            saves.Save(Secret, 7, true);
            saves.Save("Plain", 7, true);
            UserFiles.BeforeStep = _ => disk.Wait(TimeSpan.FromSeconds(20));
            var watch = Stopwatch.StartNew();
            App.RunFrame(11);
            App.RunFrame(1);
            saves.Save(Secret, 8, true);
            App.RunFrame(11);
            Assert.InRange(watch.Elapsed.TotalSeconds, 0, 10);
            disk.Set();
            UserFiles.Finish();
            App.RunFrame(1);
        }, isKilled: true);
        Play(static saves => Assert.Equal((8, 7), (saves.Load(Secret, 0), saves.Load("Plain", 0))));
    }

    [Fact]
    public void AHookThatFailsStopsNoSave()
    {
        Play(static saves =>
        {
            saves.SaveImpl += static () => throw new InvalidOperationException();
            saves.Save(Secret, 7, true);
        });
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void PlainValuesMoveIntoTheFileWithTheirType()
    {
        Play(static saves =>
        {
            saves.Save("Number", 5, true);
            saves.Save("Fraction", 0.1f, true);
            saves.Save("Infinite", float.PositiveInfinity, true);
            saves.Save("Text", "\"\\\n\0ü", true);
        });
        for (var run = 0; run < 2; run++)
        {
            Play(static saves =>
            {
                foreach (var key in (string[])["Number", "Fraction", "Infinite", "Text"])
                {
                    saves.AddEncryptedKey(key);
                    Assert.False(Preferences.Has(key));
                }
                Assert.Equal(5, saves.Load("Number", 0));
                Assert.Equal(0.1f, saves.Load("Fraction", 0f));
                Assert.Equal(float.PositiveInfinity, saves.Load("Infinite", 0f));
                Assert.Equal("\"\\\n\0ü", saves.Load("Text", ""));
            });
        }
    }

    [Fact]
    public void AMovedValueSurvivesAKill()
    {
        Play(static saves => saves.Save("Moved", 5, true));
        Play(static saves =>
        {
            saves.AddEncryptedKey("Moved");
            App.RunFrame(11);
        }, isKilled: true);
        Play(static saves =>
        {
            saves.AddEncryptedKey("Moved");
            Assert.Equal(5, saves.Load("Moved", 0));
        });
    }

    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 0)]
    public void ASaveOfAnEarlierVersionIsTakenOverUnlessItWasChanged(bool isChanged, int expected)
    {
        const string OldName = "SaveManager/appSaveFile.bsesf";
        Play(static _ => new EncryptedSaveFile("SaveManager", "appSaveFile").Save(Secret, 7));
        File.Delete(Path.Combine(_folder, FileName));
        File.Delete(Path.Combine(_folder, BackupName));
        if (isChanged)
        {
            Edit(OldName);
        }
        Play(saves => Assert.Equal(expected, saves.Load(Secret, 0)));
        Assert.Equal(isChanged, File.Exists(Path.Combine(_folder, OldName)));
        Play(saves => Assert.Equal(expected, saves.Load(Secret, 0)));
    }

    [Fact]
    public void ASaveOfAnEarlierVersionThatCantBeReadForAWhileIsTakenOverLater()
    {
        Play(static _ => new EncryptedSaveFile("SaveManager", "appSaveFile").Save(Secret, 7));
        File.Delete(Path.Combine(_folder, FileName));
        File.Delete(Path.Combine(_folder, BackupName));
        using (Hold("SaveManager/appSaveFile.bsesf"))
        {
            Play(static _ => { });
        }
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Fact]
    public void AKillWhileAnEarlierVersionsSaveIsTakenOverLosesNothing()
    {
        for (var (allowed, left) = (0, -1); left < 0; allowed++)
        {
            Play(static _ => new EncryptedSaveFile("SaveManager", "appSaveFile").Save(Secret, 7));
            File.Delete(Path.Combine(_folder, FileName));
            File.Delete(Path.Combine(_folder, BackupName));
            left = allowed;
            UserFiles.BeforeStep = _ =>
            {
                if (--left < 0)
                {
                    throw new PowerCut();
                }
            };
            Play(static _ => { });
            Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
        }
    }

    [Fact]
    public void AnInfiniteNumberDoesNotCostTheOthers()
    {
        Play(static saves =>
        {
            SaveBoth(saves, 7);
            saves.AddEncryptedKey("Infinite");
            saves.Save("Infinite", float.PositiveInfinity, true);
        });
        Play(static saves => Assert.Equal(7, saves.Load(Secret, 0)));
    }

    [Theory]
    [InlineData(2.5, 2)]
    [InlineData(3.5, 4)]
    [InlineData(true, 1)]
    [InlineData("6", 6)]
    [InlineData(1e12, 5)]
    [InlineData("many", 5)]
    public void OverridesWinOverWhatWasSaved(object forced, int expected) => Play(saves =>
    {
        saves.Save("Lives", 5, true);
        saves.Overrides["Lives"] = forced;
        Assert.Equal(expected, saves.Load("Lives", 0));
        Assert.Equal(5, saves.LoadLocal("Lives", 0));
    });

    private static void SaveBoth(SaveManager saves, int value)
    {
        saves.Save(Secret, value, true);
        saves.Save("Name", $"{value} für Ruß", true);
        saves.Save();
    }

    private FileStream Hold(string name) => File.Open(Path.Combine(_folder, name), FileMode.Open, FileAccess.Read, FileShare.None);

    private void Edit(string name)
    {
        var path = Path.Combine(_folder, name);
        File.WriteAllText(path, File.ReadAllText(path).Replace(":7", ":999", StringComparison.Ordinal));
    }

    // One run of the game. A killed one writes nothing at its end.
    private void Play(Action<SaveManager> play, bool isKilled = false)
    {
        App.Start(new AppOptions { ContentRoot = _folder, UserFolder = _folder, HasWindow = false, Assemblies = [typeof(TypeSafeEnum).Assembly] });
        Engine.Objects.Scenes.Active = Engine.Objects.Scenes.CreateEmpty("Test");
        var saves = SaveManager.Instance;
        saves.AddEncryptedKey(Secret);
        saves.AddEncryptedKey("Name");
        play(saves);
        if (isKilled)
        {
            UserFiles.Finish();
            UserFiles.BeforeStep = static _ => throw new PowerCut();
        }
        App.End();
        UserFiles.BeforeStep = null;
    }

    private sealed class PowerCut : Exception;
}

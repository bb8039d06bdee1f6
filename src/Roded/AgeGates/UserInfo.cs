using System;
using Roded.Saving;

namespace Roded.AgeGates;

/// <summary>The age that the player has typed.</summary>
public sealed class UserInfo
{
    /// <summary>From when on somebody counts as grown up; 0 while nobody says.</summary>
    public int AdulthoodAge { get; set; }

    public int BirthYear { get; set; }

    public int Age => GetAgeInYears(BirthYear);

    /// <summary>True also while no age is known.</summary>
    public bool IsUnderage => AdulthoodAge < 1 || Age < 1 || Age < AdulthoodAge;

    /// <summary>By the calendar year; 0 for this one and later ones.</summary>
    public static int GetAgeInYears(int birthYear)
    {
        if (birthYear < 0)
        {
            throw new ArgumentOutOfRangeException(nameof(birthYear), "birthYear cannot be negative.");
        }
        return Math.Max(0, DateTime.Now.Year - birthYear);
    }

    public void Load(SaveManager manager)
    {
        ArgumentNullException.ThrowIfNull(manager);
        BirthYear = manager.Load(SaveManagerKeys.BirthYear, 0);
    }

    public void Save(SaveManager manager)
    {
        ArgumentNullException.ThrowIfNull(manager);
        manager.Save(SaveManagerKeys.BirthYear, BirthYear, true);
    }

    public static class SaveManagerKeys
    {
        public const string BirthYear = "BIRTHYEAR";
    }
}

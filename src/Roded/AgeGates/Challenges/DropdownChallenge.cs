/*
 * Offers the latest years in a dropdown and lets through whoever is old enough by the chosen one.
 * The constructor reads two required parameters and fills the list, EnableUI swaps the usual input
 * for it, and Reset returns the choice to the first entry.
 */
using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Screen.Controls;
using Roded.Extensions;
using Roded.Localization;
using Roded.Services;

namespace Roded.AgeGates.Challenges;

/// <summary>Lets the year of birth be chosen from a list.</summary>
public sealed class DropdownChallenge : AgeGateChallenge
{
    /// <summary>A parameter: how many years are offered, from this one back.</summary>
    public const string AgeRange = "AgeRange";

    /// <summary>A parameter: whoever is younger may not pass.</summary>
    public const string MinimumAge = "MinimumAge";
    public const string Name = "DropdownChallenge";

    private readonly int _minimumAge;

    public DropdownChallenge(AgeGateViewUi ui, Dictionary<string, object> parameters) : base(ui)
    {
        // The base constructor has already run Reset, but before UI was set, so that call did
        // nothing; from here on UI can be used.
        var ageRange = Require(parameters, AgeRange);
        _minimumAge = Require(parameters, MinimumAge);
        if (Alive(UI) && Alive(UI.Dropdown))
        {
            var year = DateTime.Now.Year;
            // Counts down from the current year: a range of 3 in 2030 adds 2030, 2029 and 2028.
            // The years go after any options already in the list.
            UI.Dropdown.Options.AddRange(Enumerable.Range(0, ageRange).Select(age => new DropdownOption { Text = (year - age).ToString(CultureInfo.InvariantCulture) }));
        }
    }

    public override void EnableUI()
    {
        ShowList(true);
        if (CoreServices.TryGet<ILocalizationService>(out var service))
        {
            Title = service.GetText("PARENTS_BIRTHDAYGATE_DOB");
        }
    }

    public override void DisableUI() => ShowList(false);

    public override void Reset()
    {
        if (Alive(UI) && Alive(UI.Dropdown))
        {
            UI.Dropdown.Value = 0;
            UI.Dropdown.ShowChoice();
        }
    }

    public override bool IsValidResponse(string input)
        => int.TryParse(input, NumberStyles.Any, CultureInfo.InvariantCulture, out var year) && DateTime.Now.Year - year >= _minimumAge;

    /// <summary>
    /// The value must be an int. A missing key, null parameters or a number of another type, such
    /// as a long, all throw.
    /// </summary>
    private static int Require(Dictionary<string, object> parameters, string key)
        => parameters?.GetValue(key, null) is int value ? value : throw new ArgumentException($"No '{key}' parameter was present for the DropdownChallenge Gate.");

    private void ShowList(bool isShown)
    {
        if (Alive(UI))
        {
            // Has to come first, because it also switches the dropdown and its confirm button, to
            // the opposite of what is wanted. The last two lines put them right.
            UI.SetInteractiveUIElementsActive(!isShown);
            SetActive(UI.LeavingAppDisclaimerText, !isShown);
            SetActive(UI.Dropdown, isShown);
            SetActive(UI.DropdownConfirmButton, isShown);
        }
    }
}

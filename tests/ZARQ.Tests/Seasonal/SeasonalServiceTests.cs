using System;
using System.Globalization;
using Roded.Saving;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.Tests.Seasonal;

/// <summary>A calendar with one feast of each kind, and what is collected in them.</summary>
public sealed class SeasonalServiceTests : GameTest
{
    public SeasonalServiceTests()
    {
        SaveManager.PrewarmInstance();
        Write("Configs/SeasonalConfig.json", """
            { "Entries": [
              { "ID": "WINTER", "NextEventID": "EASTER", "StartDate": "2026-12-01T12:00:00", "EndDate": "2027-01-07T12:00:00", "IsActive": true },
              { "ID": "HALLOWEEN", "StartDate": "2026-10-01T12:00:00", "EndDate": "2026-12-10T12:00:00", "IsActive": true },
              { "ID": "EASTER", "StartDate": "2027-04-01T12:00:00", "EndDate": "2027-04-10T12:00:00", "IsActive": false, "IgnoreTime": true }
            ] }
            """);
    }

    public override void Dispose()
    {
        ValidatedTimeHelper.Day = null;
        base.Dispose();
    }

    // It is always noon.
    [Theory]
    [InlineData("2026-09-30", SeasonalID.NONE, "")]
    // Both ends lie outside.
    [InlineData("2026-10-01", SeasonalID.NONE, "")]
    [InlineData("2026-10-02", SeasonalID.HALLOWEEN, "SEASONAL_HALLOWEEN_2026")]
    // Of two at once the one that began first.
    [InlineData("2026-12-05", SeasonalID.HALLOWEEN, "SEASONAL_HALLOWEEN_2026")]
    [InlineData("2027-01-06", SeasonalID.WINTER, "SEASONAL_WINTER_2026")]
    [InlineData("2027-01-07", SeasonalID.NONE, "")]
    [InlineData("2027-04-05", SeasonalID.NONE, "")]
    [InlineData("2099-12-25", SeasonalID.NONE, "")]
    public void The_calendar_says_which_season_it_is(string day, SeasonalID season, string savedAs)
    {
        var seasons = Open(day);
        Assert.Equal((season, savedAs), (seasons.ActiveSeasonalID, seasons.ActiveSeasonalSaveKeyPrefix));
        Assert.Equal(season != SeasonalID.NONE, seasons.IsSeasonalActive(SeasonalID.GENERIC));
        Assert.Equal(season == SeasonalID.NONE, seasons.IsSeasonalActive(SeasonalID.NONE));
    }

    [Theory]
    [InlineData("{ \"Entries\": [{ \"ID\": \"WINTER\", \"StartDate\": \"yesterday\", \"IsActive\": true }] }")]
    [InlineData("{ \"Entries\": null }")]
    [InlineData("{ \"Entries\": [null] }")]
    [InlineData("{")]
    public void A_calendar_that_makes_no_sense_has_no_seasons(string calendar)
    {
        Write("Configs/SeasonalConfig.json", calendar);
        Assert.Equal(SeasonalID.NONE, Open("2026-12-25").ActiveSeasonalID);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("12/24/2026 09:00:00", true)]
    [InlineData("12/25/2026 09:00:00", false)]
    [InlineData("the day before", true)]
    public void Its_card_comes_once_a_day(string lastShown, bool comes)
    {
        SaveManager.Instance.Save(SeasonalService.SEASONAL_TUTORIAL_DAY, lastShown, allowICloud: true);
        Assert.Equal(comes, Open("2026-12-25").TryShowTutorial());
    }

    [Theory]
    // The first with something left to win, whatever was collected last.
    [InlineData(0, 0, eSeasonalCurrency.SNOWFLAKE, eSeasonalCurrency.CANDY_CANE)]
    [InlineData(1, 0, eSeasonalCurrency.NONE, eSeasonalCurrency.SNOWFLAKE)]
    // When all is won they take turns.
    [InlineData(1, 1, eSeasonalCurrency.CANDY_CANE, eSeasonalCurrency.SNOWFLAKE)]
    [InlineData(1, 1, eSeasonalCurrency.SNOWFLAKE, eSeasonalCurrency.CANDY_CANE)]
    // After another season it goes on with the last.
    [InlineData(1, 1, eSeasonalCurrency.GHOST, eSeasonalCurrency.SNOWFLAKE)]
    public void One_thing_is_collected_after_the_other(int canes, int flakes, eSeasonalCurrency last, eSeasonalCurrency next)
    {
        Open("2026-12-25");
        SaveManager.Instance.Save("CANDY_CANEUnlocks", canes, true);
        SaveManager.Instance.Save("SNOWFLAKEUnlocks", flakes, true);
        var items = Load(loops: true);
        Assert.Equal(next, items.GetNextCurrencyType(SeasonalID.WINTER, last));
        Assert.Equal(canes + flakes == 2, items.IsProgressionCompleted());
        Assert.Equal(canes == 0 ? eSeasonalCurrency.CANDY_CANE : eSeasonalCurrency.NONE, (eSeasonalCurrency)items.ItemIsLockedBy("lamp"));
        Assert.Equal(eSeasonalCurrency.NONE, items.GetNextCurrencyType(SeasonalID.GENERIC, last));
        Assert.Equal(canes + flakes == 2 ? eSeasonalCurrency.NONE : next, Load(loops: false).GetNextCurrencyType(SeasonalID.WINTER, last));
    }

    [Theory]
    [InlineData(eSeasonalCurrency.CANDY_CANE, 20, eSeasonalCurrency.CANDY_CANE)]
    [InlineData(eSeasonalCurrency.CANDY_CANE, 0, eSeasonalCurrency.SNOWFLAKE)]
    [InlineData(eSeasonalCurrency.GHOST, 20, eSeasonalCurrency.SNOWFLAKE)]
    public void What_has_been_begun_after_the_last_prize_goes_on_whenever_the_town_opens(eSeasonalCurrency last, int count, eSeasonalCurrency next)
    {
        Open("2026-12-25");
        SaveManager.Instance.Save("CANDY_CANEUnlocks", 1, true);
        SaveManager.Instance.Save("SNOWFLAKEUnlocks", 1, true);
        SaveManager.Instance.Save("PreviousCurrencyType", (int)last, true);
        SaveManager.Instance.Save($"{last}Num_Treats", count, true);
        Load(loops: true);
        Write("Meter.template.json", """{ "components": [{ "type": "SeasonalProgressionService", "m_ItemProgression": "SweetsTrue" }] }""");
        var meter = Instantiate(Engine.Assets.Resources.Load<SeasonalProgressionService>("Meter"));
        meter.Initialize();
        Assert.Equal((next, next == last ? count : 0), (meter.CurrentCurrency, meter.CurrentTreatCount()));
    }

    private SeasonalItemProgression Load(bool loops)
    {
        var name = $"Sweets{loops}";
        Write($"{name}.asset.json", $$"""
            {
              "type": "SeasonalItemProgression",
              "m_LockedItemsByCurrency": [
                { "CurrencyType": "CANDY_CANE", "SeasonalID": "WINTER", "ItemProgression": [{ "Guid": "lamp" }] },
                { "CurrencyType": "SNOWFLAKE", "SeasonalID": "WINTER", "ItemProgression": [{ "Guid": "cloud" }] }
              ],
              "m_SeasonalProgressionDatas": [{ "SeasonalID": "WINTER", "m_LoopCurrencies": {{(loops ? "true" : "false")}} }]
            }
            """);
        return Engine.Assets.Resources.Load<SeasonalItemProgression>(name);
    }

    private static SeasonalService Open(string day)
    {
        ValidatedTimeHelper.Day = DateTime.Parse(day, CultureInfo.InvariantCulture);
        var seasons = Make<SeasonalService>();
        Locator.Set(seasons);
        seasons.Initialize();
        return seasons;
    }
}

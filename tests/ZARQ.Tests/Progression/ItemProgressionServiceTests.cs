using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Entity;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.Progression;

/// <summary>A bowl that fills with treats; every five of them bring the next toy.</summary>
public sealed class ItemProgressionServiceTests : GameTest
{
    private const int Price = 5;

    private readonly TouchNavigationService _steering;
    private Bowl _bowl;

    public ItemProgressionServiceTests()
    {
        _steering = Make<TouchNavigationService>();
        Locator.Set(_steering);
        SaveManager.PrewarmInstance();
        OpenBowl();
    }

    [Fact]
    public void A_prize_waits_until_the_last_treat_that_pays_for_it_has_landed()
    {
        var treats = Enumerable.Range(0, Price).Select(_ => Touch()).ToArray();
        Assert.True(_bowl.IsTryingPlayPayoff);
        Assert.False(_steering.IsNavigationEnabled);
        foreach (var treat in treats[1..])
        {
            _bowl.OnTreatReachedMeter(treat);
        }
        Assert.Empty(_bowl.Won);
        _bowl.OnTreatReachedMeter(treats[0]);
        Assert.Equal(["Toy 0"], _bowl.Won);
        Assert.Equal(0, _bowl.CurrentTreatCount());
        Assert.True(_steering.IsNavigationEnabled);
    }

    [Fact]
    public void What_a_treat_is_worth_beyond_the_prize_counts_for_the_next_one()
    {
        _bowl.SetTreatCount(Price - 1);
        _bowl.Value = 3;
        _bowl.OnTreatReachedMeter(Touch());
        Assert.Equal(2, _bowl.CurrentTreatCount());
        Assert.Single(_bowl.Won);
    }

    [Fact]
    public void The_player_goes_on_when_the_treat_that_was_to_bring_the_prize_is_gone()
    {
        _bowl.SetTreatCount(Price - 1);
        var treat = Touch();
        Assert.False(_steering.IsNavigationEnabled);
        treat.Dispose();
        _bowl.UpdateService(0.1f);
        Assert.True(_steering.IsNavigationEnabled);
        Assert.Equal((Price - 1, 0), (_bowl.CurrentTreatCount(), _bowl.Won.Count));
    }

    [Fact]
    public void The_town_answers_again_when_a_treat_vanishes_on_its_way_to_the_meter()
    {
        var (first, second) = (Touch(), Touch());
        _bowl.OnTreatReachedCharacter();
        first.Dispose();
        Assert.True(_bowl.TreatGoingToMeter);
        second.Dispose();
        Assert.False(_bowl.TreatGoingToMeter);
    }

    [Fact]
    public void A_super_treat_and_a_prize_at_once_are_celebrated_one_after_the_other()
    {
        _bowl.SetTreatCount(Price - 1);
        var (bone, super) = (Touch(), Touch(isSuper: true));
        _bowl.OnTreatReachedMeter(super);
        _bowl.OnTreatReachedMeter(bone);
        _bowl.UpdateService(0.1f);
        Assert.Equal(["Toy 0", "super"], _bowl.Won);
        Assert.True(_steering.IsNavigationEnabled);
    }

    [Fact]
    public void The_gift_of_the_town_and_that_of_a_season_come_one_after_the_other()
    {
        var town = Make<TownGift>();
        Locator.Set<CharacterProgressionService>(town);
        _bowl.SetTreatCount(Price - 1);
        _bowl.OnTreatReachedMeter(Touch());
        Assert.Empty(_bowl.Won);
        town.IsOpening = false;
        _bowl.UpdateService(0.1f);
        Assert.Single(_bowl.Won);
    }

    /// <summary>Whatever happens to treats and whenever the game ends, each is worth exactly one.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void No_treat_is_lost_or_counted_twice_and_the_player_can_always_go_on(int seed)
    {
        var random = new Random(seed);
        var flying = new List<TreatController>();
        var opened = new List<string>();
        var earned = 0;
        for (var step = 0; step < 5000; step++)
        {
            switch (random.Next(12))
            {
                case <= 3:
                    flying.Add(Touch());
                    break;
                case 4:
                    var given = random.Next(1, 6);
                    earned += given;
                    _bowl.GivenTreats.Promise(given);
                    for (var i = 0; i < given; i++)
                    {
                        var appears = random.Next(10) > 0;
                        if (appears)
                        {
                            flying.Add(Give());
                        }
                        _bowl.GivenTreats.OnPromiseDone(appears);
                    }
                    break;
                case <= 8 when flying.Count > 0:
                    Take(out var landing);
                    earned += landing.IsRewarded ? 0 : 1;
                    _bowl.OnTreatReachedMeter(landing);
                    break;
                case 9 when flying.Count > 0:
                    Take(out var lost);
                    lost.Dispose();
                    break;
                case 10 when random.Next(40) == 0:
                    _bowl.Dispose();
                    opened.AddRange(_bowl.Won);
                    flying.Clear();
                    OpenBowl();
                    break;
                default:
                    _bowl.IsPupBusy = random.Next(2) == 0;
                    _bowl.UpdateService(0.02f);
                    break;
            }
        }
        flying.ForEach(treat =>
        {
            earned += treat.IsRewarded ? 0 : 1;
            _bowl.OnTreatReachedMeter(treat);
        });
        _bowl.IsPupBusy = false;
        for (var i = 0; i < earned; i++)
        {
            _bowl.UpdateService(0.02f);
        }
        Assert.Equal(earned, Bowl.Toys.Status * Price + _bowl.CurrentTreatCount());
        Assert.InRange(_bowl.CurrentTreatCount(), 0, Price - 1);
        Assert.Equal(Enumerable.Range(0, Bowl.Toys.Status).Select(static i => $"Toy {i}"), [.. opened, .. _bowl.Won]);
        Assert.True(_steering.IsNavigationEnabled);

        void Take(out TreatController treat)
        {
            treat = flying[random.Next(flying.Count)];
            flying.Remove(treat);
        }
    }

    private void OpenBowl()
    {
        _bowl = Make<Bowl>();
        _bowl.Initialize();
    }

    private TreatController Touch(bool isSuper = false)
    {
        var treat = Make<Treat>();
        treat.Deserialize(new Hashtable { [TreatController.IS_SUPER_TREAT_KEY] = isSuper });
        _bowl.OnTreatEnteredZone(treat);
        return treat;
    }

    private TreatController Give()
    {
        var treat = Make<Treat>();
        Locator.Set<CharacterProgressionService>(null);
        treat.Deserialize(new Hashtable { [TreatController.IS_REWARDED_KEY] = true });
        _bowl.GivenTreats.Add(treat);
        return treat;
    }

    public sealed class Treat : TreatController
    {
        protected internal override void OnCreated() => m_VisualAnchor = Transform;
    }

    public sealed class TownGift : CharacterProgressionService
    {
        public bool IsOpening { get; set; } = true;

        public override bool IsPlayingPayoff => IsOpening;
    }

    public sealed class Bowl : ItemProgressionService
    {
        public static readonly ToyList Toys = DataAsset.Create<ToyList>();

        public List<string> Won { get; } = [];

        public int Value { get; set; } = 1;

        public bool IsPupBusy { get; set; }

        public override eServiceInitializationPriority InitializationPriority => default;

        public override ItemProgression ItemProgression => Toys;

        protected override int CurrentValuePerTreat => Value;

        protected override string PrizeDueSaveKey => "BowlPrizeDue";

        protected override bool IsCharacterReady => !IsPupBusy;

        public override void ResetTreatCounts()
        {
        }

        protected override string GetSaveKey(int lockID) => "Bowl";

        protected override int GetPrizeRequirement(int prizeIndex) => Price;

        protected override void LoadTreatCounts() => m_TreatCounts[0] = SaveManager.Instance.Load("BowlNum_Treats", 0);

        protected override void TriggerProgressVO(bool isRewardPending)
        {
        }

        protected override void CacheUIHandler()
        {
        }

        protected override void InitializeCurrentLockedByID() => GetNextRewardItem();

        protected override void GetNextRewardItem()
        {
            if (!IsPlayingPayoff)
            {
                m_NextRewardItem = FindItem($"Toy {Toys.Status}");
            }
        }

        protected override LockedItemEntityData FindItem(string id) => new(id, default, default, default, default, default, default, 0);

        protected override void OnPayoffComplete(string prizeId)
        {
            Won.Add(prizeId ?? "super");
            base.OnPayoffComplete(prizeId);
        }
    }

    /// <summary>As many toys as one likes.</summary>
    public sealed class ToyList : ItemProgression
    {
        public int Status => SaveManager.Instance.Load("ToyUnlocks", 0);

        public override int LockedGroupsCount => 1;

        public override int NONE => -1;

        public override int GetUnlockStatus(int lockID) => Status;

        public override LockedItems GetGroupByIndex(int index) => new Toys { ItemProgression = [.. Enumerable.Range(0, Status + 2).Select(static i => new LockedItemID { Guid = $"Toy {i}" })] };

        private sealed class Toys : LockedItems
        {
            public override object SaveKey => "Toy";

            public override int LockedByID => 0;
        }
    }
}

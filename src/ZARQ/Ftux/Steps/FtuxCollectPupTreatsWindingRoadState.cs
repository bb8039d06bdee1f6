namespace ZARQ.Ftux;

/// <summary>Treats for Lirra, along the road that is open now.</summary>
public sealed class FtuxCollectPupTreatsWindingRoadState : FtuxCollectPupTreatsState
{
    protected override string IntroVO => eVoiceOverData.FTUX_LIRRA_INTRO_TREATS_APPEAR;

    protected override string Task => base.Task == eVoiceOverData.NONE ? base.Task : eVoiceOverData.FTUX_LIRRA_COLLECT_TREATS_HINT;

    // A gift takes the pup to the gift's place, which may be far from here.
    protected override bool PaysForGift => Lesson is { LirraGifts: > 0 };

    protected override bool EndStateOnPayoffStart => false;

    protected override bool EndStateOnPayoffCompleted => true;

    public override void OnBegin()
    {
        base.OnBegin();
        if (GetFtuxController<FtuxController>() is { } lesson)
        {
            lesson.SpireholdToBridgeBarricades?.SetActive(true);
            lesson.SpireholdToMrQuillansCafeBarricades?.SetActive(true);
        }
        VOController.SetVOTypeEnabled(eVOType.PRIZE_ITEM_PAYOFF, false);
    }

    protected override void InitializeContextToThisState()
    {
    }

    protected override void PlayFindTreatHintVO() => VOController.PlayVoiceOver(eVoiceOverData.FTUX_LIRRA_COLLECT_TREATS_HINT);

    protected override void OnPayoffStarted(string prizeId)
    {
        base.OnPayoffStarted(prizeId);
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_LIRRA_BOOST_RINGS_APPEAR);
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            VOController.SetVOTypeEnabled(eVOType.PRIZE_ITEM_PAYOFF, true);
        }
    }
}

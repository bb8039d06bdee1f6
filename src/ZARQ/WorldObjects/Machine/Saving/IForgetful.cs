namespace ZARQ.WorldObjects;

/// <summary>A part that can be saved, but mostly begins anew with each game.</summary>
public interface IForgetful
{
    bool BeginsAnew { get; }
}

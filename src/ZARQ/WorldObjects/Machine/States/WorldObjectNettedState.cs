namespace ZARQ.WorldObjects;

/// <summary>The object lies in a net.</summary>
public class WorldObjectNettedState : WorldObjectState;

namespace Quillory.Actions.Traps.Conditions;

/// <summary>Tests a trap and, when the test holds, moves it on.</summary>
public abstract class Condition : ActionCondition<TrapController>;

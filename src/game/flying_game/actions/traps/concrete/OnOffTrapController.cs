namespace Quillory.Actions.Traps.Concrete;

/// <summary>A trap that changes with each use and with nothing else, however often it is seen.</summary>
public class OnOffTrapController : AlternatingTrapController
{
    bool m_WasUsed;

    public override void Trap()
    {
        base.Trap();
        m_WasUsed = true;
    }

    private protected override NextIdleElement ChooseIdleElement()
    {
        NextIdleElement next = m_WasUsed == (CurrentIdleElement == NextIdleElement.Idle1) ? NextIdleElement.Idle2 : NextIdleElement.Idle1;
        m_WasUsed = false;
        return next;
    }
}

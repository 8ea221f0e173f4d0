namespace DezoCrew.Creator.Views.Controls;

partial class WheelView
{
    /// <summary>Turns a wheel, in degrees and frames.</summary>
    struct Spring()
    {
        public float Damping = 0.15f;
        public float Response = 0.01f;
        public float Target;
        public float Value;

        /// <summary>How far from its notch a wheel may come to rest, in degrees: any more would be seen as a jump.</summary>
        public float ValueThreshold = 0.1f;
        public float Velocity;
        public float VelocityThreshold = 0.0001f;

        public readonly bool IsResting => Math.Abs(Target - Value) <= ValueThreshold && Math.Abs(Velocity) <= VelocityThreshold;

        public void Pull()
        {
            Velocity = Velocity * (1 - Damping) + (Target - Value) * Response;
            Value += Velocity;
        }
    }
}

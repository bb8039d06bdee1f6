// Clear in the middle and brighter towards its edge, with the sun on it: windows, jars, bubbles.
color _Color #d4f0fa
float _Opacity 0.22
blend Alpha

surface:
void surface(inout Surface s)
{
    float edge = pow(1.0 - abs(dot(normalize(s.normal), normalize(u_eye - v_world))), 2.5);
    float glint = pow(saturate(dot(normalize(s.normal), normalize(normalize(u_eye - v_world) - u_sunWay))), 90.0);
    s.color *= _Color.rgb;
    s.alpha = _Color.a * saturate(_Opacity + edge * 0.55 + glint);
    s.sheen = 1.0;
    s.rim = 0.9;
}

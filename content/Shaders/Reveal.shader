// A picture's piece takes on its new colour, that of the vertices, in a circle that grows from where it was touched. Around
// the circle it still has the old one.
like Sprite
float _TextureLerp 1
vector _RevealPoint 0 0 0 0
float _RevealRadius 0

surface:
void surface(inout Surface s)
{
    vec3 fresh = s.color;
    likeSurface(s);
    vec3 paint = texture(_MainTex, v_uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw).rgb;
    float away = length(v_world.xy - _RevealPoint.xy);
    float soft = max(fwidth(away), 1e-5);
    s.color = mix(fresh, mix(fresh, _Color.rgb * paint, _TextureLerp), smoothstep(-soft, soft, away - _RevealRadius));
}

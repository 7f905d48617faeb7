// The interface that belongs to a camera, as deep in the picture as its canvas stands.
uniform sampler2D _MainTex;
uniform float _Depth;

#pass Canvas depth=keep cull=none
#vertex
void main() {
    uv = _Position.xy * 0.5 + 0.5;
    gl_Position = vec4(_Position.xy, _Depth, 1);
}
#fragment
void main() {
    vec4 drawn = texture(_MainTex, uv);
    color = vec4(drawn.rgb / max(drawn.a, 0.001), drawn.a);
}

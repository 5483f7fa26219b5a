<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="sanctuary" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="far" type="float" value="0.5"/>
  <property name="light" type="color" value="#848280"/>
  <property name="air" value="golden_motes"/>
  <property name="wind" type="float" value="0.2"/>
 </properties>
 <image source="../../made/tiles/sanctuary.png" width="256" height="1664"/>
 <tile id="401"><animation><frame tileid="401" duration="900"/><frame tileid="1088" duration="500"/></animation></tile>
 <tile id="486"><animation><frame tileid="486" duration="2100"/><frame tileid="1089" duration="500"/></animation></tile>
 <tile id="427"><animation><frame tileid="427" duration="1300"/><frame tileid="1090" duration="500"/></animation></tile>
 <tile id="452"><animation><frame tileid="452" duration="2500"/><frame tileid="1091" duration="500"/></animation></tile>
 <tile id="478"><animation><frame tileid="478" duration="1700"/><frame tileid="1092" duration="500"/></animation></tile>
 <tile id="392"><animation><frame tileid="392" duration="900"/><frame tileid="1093" duration="500"/></animation></tile>
 <tile id="498"><animation><frame tileid="498" duration="2100"/><frame tileid="1094" duration="500"/></animation></tile>
 <tile id="457"><animation><frame tileid="457" duration="1300"/><frame tileid="1095" duration="500"/></animation></tile>
 <tile id="509"><animation><frame tileid="509" duration="2500"/><frame tileid="1096" duration="500"/></animation></tile>
 <tile id="415"><animation><frame tileid="415" duration="1700"/><frame tileid="1097" duration="500"/></animation></tile>
 <tile id="529"><animation><frame tileid="529" duration="900"/><frame tileid="1098" duration="500"/></animation></tile>
 <tile id="614"><animation><frame tileid="614" duration="2100"/><frame tileid="1099" duration="500"/></animation></tile>
 <tile id="555"><animation><frame tileid="555" duration="1300"/><frame tileid="1100" duration="500"/></animation></tile>
 <tile id="590"><animation><frame tileid="590" duration="2500"/><frame tileid="1101" duration="500"/></animation></tile>
 <tile id="622"><animation><frame tileid="622" duration="1700"/><frame tileid="1102" duration="500"/></animation></tile>
 <tile id="520"><animation><frame tileid="520" duration="900"/><frame tileid="1103" duration="500"/></animation></tile>
 <tile id="626"><animation><frame tileid="626" duration="2100"/><frame tileid="1104" duration="500"/></animation></tile>
 <tile id="585"><animation><frame tileid="585" duration="1300"/><frame tileid="1105" duration="500"/></animation></tile>
 <tile id="561"><animation><frame tileid="561" duration="2500"/><frame tileid="1106" duration="500"/></animation></tile>
 <tile id="538"><animation><frame tileid="538" duration="1700"/><frame tileid="1107" duration="500"/></animation></tile>
</tileset>
